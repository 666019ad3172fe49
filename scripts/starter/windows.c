/* What players start on Windows. The game lies in a folder beside it: whoever takes this file alone, out of the opened archive or to
   the desktop, is told so, and so is whoever lacks a part of the game. It needs nothing but Windows. */
#include <windows.h>
#include <shellapi.h>

#define LONGEST 32768

typedef void (*Writer)(const wchar_t *);
typedef Writer (*Hear)(Writer);
typedef int (*Run)(int, const wchar_t **, const wchar_t *starter, const wchar_t *runtime, const wchar_t *game);

static wchar_t starter[LONGEST], folder[LONGEST], file[LONGEST], fault[1024], words[LONGEST + 1024];

static const wchar_t *in_folder(const char *name) {
  wchar_t *end = file + lstrlenW(lstrcpyW(file, folder));
  while ((*end++ = *name++)) {}
  return file;
}

static int tell(void) {
  lstrcpyW(words, L"遊戲的檔案不完整。\n請把整個壓縮檔解壓縮到一個資料夾，再開啟那裡的 QuorvaneArena。\n\n"
    L"游戏的文件不完整。\n请把整个压缩包解压到一个文件夹，再打开那里的 QuorvaneArena。\n\n");
  lstrcatW(words, *fault ? fault : file);
  MessageBoxW(0, words, L"Quorvane Arena", MB_ICONERROR);
  return 1;
}

/* Of the runtime: the first fault is the cause of the others. */
static void hear(const wchar_t *told) {
  if (!*fault) lstrcpynW(fault, told, 1024);
}

/* The list has the length of each file before its name. */
static int is_whole(void) {
  static char list[65536];
  DWORD length = 0;
  HANDLE opened = CreateFileW(in_folder("files.txt"), GENERIC_READ, FILE_SHARE_READ, 0, OPEN_EXISTING, 0, 0);
  if (opened == INVALID_HANDLE_VALUE || !ReadFile(opened, list, sizeof list - 1, &length, 0) || !length) return 0;
  CloseHandle(opened);                                                   /* or no update could replace it */
  for (char *at = list, *name; *at; at++) {
    DWORD size = 0;
    WIN32_FILE_ATTRIBUTE_DATA found;
    while (*at && *at != ' ') size = size * 10 + *at++ - '0';
    for (name = ++at; *at && *at != '\n'; at++) {}
    *at = 0;
    if (!GetFileAttributesExW(in_folder(name), GetFileExInfoStandard, &found) || found.nFileSizeLow != size) return 0;
  }
  return 1;
}

static int run(void) {
  int count, result;
  wchar_t **given = CommandLineToArgvW(GetCommandLineW(), &count), *end;
  GetModuleFileNameW(0, starter, LONGEST - 200);
  for (end = folder + lstrlenW(lstrcpyW(folder, starter)); end > folder && end[-1] != L'\\'; end--) {}
  lstrcpyW(end, L"program\\" VERSION L"\\");
  if (!is_whole()) return tell();

  HMODULE runtime = LoadLibraryExW(in_folder("hostfxr.dll"), 0, LOAD_LIBRARY_SEARCH_DLL_LOAD_DIR | LOAD_LIBRARY_SEARCH_SYSTEM32);
  if (!runtime) return tell();
  ((Hear)(void *)GetProcAddress(runtime, "hostfxr_set_error_writer"))(hear);
  result = ((Run)(void *)GetProcAddress(runtime, "hostfxr_main_startupinfo"))(
    count, (const wchar_t **)given, starter, folder, in_folder("QuorvaneArena.dll"));
  /* Numbers of the runtime's own: the game hasn't begun. */
  return (result & 0xffffff00) == 0x80008000 ? tell() : result;
}

void begin(void) { ExitProcess(run()); }
