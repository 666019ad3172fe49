/* What players start on Linux. The game lies in a folder beside it: whoever takes this file alone is told so, and so is whoever lacks
   a part of the game. Who starts it from a file manager has no terminal, and gets a window. */
#include <limits.h>
#include <stdio.h>
#include <string.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

static char folder[PATH_MAX + 100], file[PATH_MAX + 400], words[PATH_MAX + 1000];

static const char *in_folder(const char *name) {
  snprintf(file, sizeof file, "%s%s", folder, name);
  return file;
}

/* The list has the length of each file before its name. */
static int is_whole(void) {
  long long size;
  char name[256];
  struct stat found;
  FILE *list = fopen(in_folder("files.txt"), "r");
  if (!list) return 0;
  while (fscanf(list, "%lld %255[^\n]", &size, name) == 2)
    if (stat(in_folder(name), &found) || found.st_size != size) return 0;
  fclose(list);
  return 1;
}

int main(int count, char **given) {
  (void)count;
  if (readlink("/proc/self/exe", folder, PATH_MAX) > 0) strcpy(strrchr(folder, '/') + 1, "program/" VERSION "/");
  if (is_whole()) execv(in_folder("QuorvaneArena"), given);

  snprintf(words, sizeof words, "遊戲的檔案不完整。\n請把整個壓縮檔解壓縮到一個資料夾，再開啟那裡的 QuorvaneArena。\n\n"
    "游戏的文件不完整。\n请把整个压缩包解压到一个文件夹，再打开那里的 QuorvaneArena。\n\n%s", file);
  fprintf(stderr, "%s\n", words);
  if (!isatty(STDERR_FILENO) && fork() == 0) {
    execlp("zenity", "zenity", "--error", "--no-markup", "--title=Quorvane Arena", "--text", words, NULL);
    execlp("kdialog", "kdialog", "--title", "Quorvane Arena", "--error", words, NULL);
    /* The last one has no Chinese signs. */
    snprintf(words, sizeof words, "The game's files are incomplete.\nUnpack the whole archive into one folder, and open QuorvaneArena there."
      "\n\n%s", file);
    execlp("xmessage", "xmessage", "-center", words, NULL);
    _exit(1);
  }
  wait(NULL);
  return 1;
}
