/*
 * Keeps a zip archive that may begin at any byte of a larger file, and hands out its entries as
 * assets. Read opens it, and the constructor indexes the entries by name and takes in the list of
 * sprites. Entries then come through Asset, which holds the whole entry in memory, or through
 * LargeAsset, which maps it from disk where it can. The readers share one stream with one
 * position, so each use of an entry after construction holds the lock on _archive. A damaged entry
 * gives null and one line in the log, while the rest of the bundle stays usable.
 */
using System.IO.Compression;
using System.IO.Hashing;
using System.IO.MemoryMappedFiles;
using Microsoft.Win32.SafeHandles;
using SkiaSharp;

namespace Engine;

/// <summary>The file under an open bundle. It stays readable as long as an atlas refers to
/// it, which loads its sprites when they are asked for.</summary>
internal sealed partial class BundleFile : ISprites
{
    /// <summary>
    /// LargestAsset is 256 MiB, low enough for the length of a byte array.
    /// </summary>
    private const int Piece = 1 << 16, LargestAsset = 1 << 28;
    private const string WrongSum = "its check sum is wrong";

    /// <summary>
    /// Each entry gets this one time, so the moment of writing leaves no trace in the bytes of a
    /// bundle.
    /// </summary>
    private static readonly DateTimeOffset _dated = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly string _name;
    private readonly Part _file;
    private readonly ZipArchive _archive;
    /// <summary>
    /// Where names differ only in case, the entry that comes last in the archive wins.
    /// </summary>
    private readonly Dictionary<string, ZipArchiveEntry> _entries = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, SpriteLine> _lines = new(StringComparer.OrdinalIgnoreCase);
    private readonly HashSet<string> _reported = [];

    private BundleFile(string path, ulong offset)
    {
        _name = Path.GetFileName(path);
        _file = new(File.OpenHandle(path, share: FileShare.Read | FileShare.Delete), (long)offset);
        _archive = new(_file);
        foreach (var entry in _archive.Entries)
            _entries[entry.FullName] = entry;
        // The list leaves the index before it is read, so it is never offered as an asset. If its
        // bytes are damaged, Text gives null and _lines stays empty; a malformed line throws a
        // FormatException instead, and Read then refuses the whole bundle.
        if (_entries.Remove(SpriteLine.File) && Text(_archive.GetEntry(SpriteLine.File)!) is { } text)
            foreach (var line in SpriteLine.Read(text))
                _lines[line.Name] = line;
        // Follows the order of the archive, which the dictionary doesn't promise to keep.
        Names = [.. _archive.Entries.Select(e => e.FullName).Where(_entries.ContainsKey)];
    }

    public IReadOnlyList<string> Names { get; }

    public static BundleFile? Read(string path, ulong offset)
    {
        if (!File.Exists(path))
        {
            if (Device.BundleMaker?.Coming(path) is not { } coming)
                return null;
            // Blocks the calling thread. The task also ends when the making has failed, so the
            // file is looked for once more.
            coming.Wait();
            if (!File.Exists(path))
                return null;
        }

        try
        {
            return new(path, offset);
        }
        catch (Exception e) when (e
            is InvalidDataException or IOException or UnauthorizedAccessException or FormatException
                or ArgumentException or NotSupportedException)
        {
            Log.Error($"{Path.GetFileName(path)}: damaged bundle: {e.Message}");
            return null;
        }
    }

    /// <summary>Wherever in the file the bundle begins: its end tells.</summary>
    public static bool IsWhole(string path)
    {
        // A zip archive ends in a record of 22 bytes if it has no comment; with a comment the
        // signature isn't found here, and the answer is false.
        const int end = 22, signature = 0x06054B50, sizeOfList = 12, placeOfList = 16;
        try
        {
            using var file = File.OpenHandle(path, share: FileShare.Read | FileShare.Delete);
            var last = new byte[end];
            var from = RandomAccess.GetLength(file) - end;
            if (from < 0 || RandomAccess.Read(file, last, from) < end || BitConverter.ToInt32(last) != signature)
                return false;
            // The list of entries lies right before the end record, and its stored place counts
            // from the start of the archive. In a file of 1000 bytes the record is at 978; with a
            // list of 100 bytes at place 378 the bundle begins at 978 - 100 - 378 = 500.
            var start = from - BitConverter.ToUInt32(last, sizeOfList) - BitConverter.ToUInt32(last, placeOfList);
            return start >= 0 && new ZipArchive(new Part(file, start)).Entries.All(entry => Sum(entry) == entry.Crc32);
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public static void Write(string path, ulong offset, IEnumerable<(string Name, byte[] Data)> files)
    {
        var body = new MemoryStream();
        // The archive writes its list of entries when it is disposed, so this block must end
        // before body is copied; leaveOpen keeps body usable after that.
        using (var archive = new ZipArchive(body, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (name, data) in files)
            {
                // Fonts would shrink by a fifth, and every start would wait for them.
                var stored = Path.GetExtension(name).ToLowerInvariant() is ".png" or ".ogg" or ".otf" or ".ttf";
                var entry = archive.CreateEntry(name, stored ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = _dated;
                // Must be closed before the next entry is created, as an archive in Create mode
                // writes one at a time.
                using var to = entry.Open();
                to.Write(data);
            }

        // The full path comes first because a bare file name has an empty directory, which
        // CreateDirectory rejects.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        // Written beside the target and moved over it once closed, so a failure half way leaves
        // the old file as it was.
        var temp = path + ".new";
        using (var file = File.Create(temp))
        {
            // Zeros fill the space before the archive, whose own places count from its first byte;
            // Read needs the same offset.
            file.Write(new byte[offset]);
            body.WriteTo(file);
        }
        File.Move(temp, path, overwrite: true);
    }

    private ZipArchiveEntry? Find(string name, params ReadOnlySpan<string> endings)
    {
        // Earlier endings win. With ".ogg" and ".wav", "click" is sought as "click.ogg", then
        // "click.wav"; a name that already has the ending is taken as it is.
        foreach (var ending in endings)
            if (_entries.GetValueOrDefault(name.EndsWith(ending, StringComparison.OrdinalIgnoreCase) ? name : name + ending) is { } entry)
                return entry;
        return null;
    }

    private IEnumerable<ZipArchiveEntry> Every(params string[] endings) =>
        Names.Where(n => endings.Contains(Path.GetExtension(n), StringComparer.OrdinalIgnoreCase)).Select(n => _entries[n]);

    /// <summary>None, after one line in the log, when the entry is damaged.</summary>
    private byte[]? Bytes(ZipArchiveEntry entry)
    {
        try
        {
            // Two threads reading at once would move the shared position under each other.
            lock (_archive)
            {
                // Damaged files may claim any size.
                if (entry.Length > LargestAsset)
                    throw new InvalidDataException($"{entry.Length} bytes are no asset");
                using var from = entry.Open();
                var data = new byte[entry.Length];
                // An entry shorter than it claims throws EndOfStreamException, which is an
                // IOException and so counts as damage.
                from.ReadExactly(data);
                return Crc32.HashToUInt32(data) == entry.Crc32 ? data : throw new InvalidDataException(WrongSum);
            }
        }
        catch (Exception e) when (e is InvalidDataException or IOException)
        {
            Report(entry.FullName, e);
            return null;
        }
    }

    /// <summary>
    /// Fonts and music are large, and little of them is needed at a time: the system brings only that into memory. Not on Windows,
    /// where nobody could replace the file meanwhile.
    /// </summary>
    private T? LargeAsset<T>(ZipArchiveEntry entry, Func<SKData, T> make) where T : class
    {
        // Only bytes stored without compression can be used straight from the file, and equal
        // lengths tell that. Others are unpacked and copied into memory that Skia owns.
        if (OperatingSystem.IsWindows() || entry.CompressedLength != entry.Length)
            return Asset(entry, data => make(SKData.CreateCopy(data)));
        try
        {
            // Reads the entry through once before it is mapped, since nothing compares the sum
            // afterwards.
            Check(entry);
            return make(_file.Map(StartOf(entry), (int)entry.Length));
        }
        catch (Exception e)
        {
            Report(entry.FullName, e);
            return null;
        }
    }

    private void Check(ZipArchiveEntry entry)
    {
        lock (_archive)
        {
            if (Sum(entry) != entry.Crc32)
                throw new InvalidDataException(WrongSum);
        }
    }

    /// <summary>Reads a large entry in pieces that are forgotten at once.</summary>
    private static uint Sum(ZipArchiveEntry entry)
    {
        // Takes no lock itself: whoever passes an entry of a shared archive must hold it.
        var piece = new byte[Piece];
        var sum = new Crc32();
        using var from = entry.Open();
        for (int length; (length = from.Read(piece)) > 0;)
            sum.Append(piece.AsSpan(0, length));
        return sum.GetCurrentHashAsUInt32();
    }

    private long StartOf(ZipArchiveEntry entry)
    {
        lock (_archive)
        {
            // The header before the data varies in length, so the place is found by reading. If
            // one byte leaves the position at 74, the data begin at 73. This holds for stored
            // entries only, as unpacking would read ahead.
            using var from = entry.Open();
            from.ReadByte();
            return _file.Position - 1;
        }
    }

    private string? Text(ZipArchiveEntry entry) =>
        Asset(entry, data => new TextAsset(entry.Name, data)) is TextAsset asset ? asset.Text : null;

    private T? Asset<T>(ZipArchiveEntry entry, Func<byte[], T> make) where T : class
    {
        if (Bytes(entry) is not { } data)
            return null;
        // Runs after Bytes has given up the lock, so slow decoding holds up no other reader.
        // Whatever make throws counts as damage to this entry alone.
        try
        {
            return make(data);
        }
        catch (Exception e)
        {
            Report(entry.FullName, e);
            return null;
        }
    }

    private void Report(string entry, Exception e)
    {
        // Loads may fail on several threads; the first failure of an entry is logged and later
        // ones are dropped.
        lock (_reported)
            if (!_reported.Add(entry))
                return;
        Log.Error($"{_name}/{entry}: damaged: {e.Message}");
    }

    /// <summary>A file from some byte on, since an archive must begin where its stream begins.</summary>
    private sealed class Part(SafeFileHandle file, long start) : Stream
    {
        public override bool CanRead => true;
        public override bool CanSeek => true;
        public override bool CanWrite => false;
        /// <summary>
        /// Taken once, at creation; zero if the file ends before start.
        /// </summary>
        public override long Length { get; } = Math.Max(0, RandomAccess.GetLength(file) - start);
        public override long Position { get; set; }

        public override int Read(Span<byte> buffer)
        {
            // The place is passed with each read, so Position is the only state, and several Parts
            // could share a handle.
            var size = RandomAccess.Read(file, buffer, start + Position);
            Position += size;
            return size;
        }

        public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

        public override long Seek(long offset, SeekOrigin origin) =>
            Position = offset + (origin == SeekOrigin.Begin ? 0 : origin == SeekOrigin.Current ? Position : Length);

        /// <summary>
        /// The result owns the view: the file stays mapped until Skia releases the data.
        /// </summary>
        public unsafe SKData Map(long from, int length)
        {
            // Can be disposed on return because the view keeps the mapping alive; leaveOpen spares
            // the file handle, which later reads need.
            using var mapped =
                MemoryMappedFile.CreateFromFile(file, null, 0, MemoryMappedFileAccess.Read, HandleInheritability.None, leaveOpen: true);
            var view = mapped.CreateViewAccessor(start + from, length, MemoryMappedFileAccess.Read);
            byte* data = null;
            // The pointer is to the page where the view begins, not to the asset. With pages of
            // 4096 bytes, an asset at 10000 has its view at 8192 and a PointerOffset of 1808.
            view.SafeMemoryMappedViewHandle.AcquirePointer(ref data);
            // Pages begin where the system began the view.
            SystemMemory.Keep((nint)data, (int)(view.PointerOffset + length));
            return SKData.Create((nint)(data + view.PointerOffset), length, (_, _) =>
            {
                // Forgotten while the address still belongs to this view; once released, the
                // system may give it to another.
                SystemMemory.Forget((nint)data);
                view.SafeMemoryMappedViewHandle.ReleasePointer();
                view.Dispose();
            });
        }

        public override void Flush() { }
        public override void SetLength(long value) => throw new NotSupportedException();
        public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    }
}
