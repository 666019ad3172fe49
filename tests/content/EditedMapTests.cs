/*
 * Packs map 101 from a folder that links to the real written maps and has its own Assets/MapData
 * for saved ones. The constructor keeps the bytes of the written map; the tests alter a copy, Save
 * it and compare what Bytes packs then. A saved map that can't be packed is told and the written
 * one is used.
 */
using Content;

namespace Tests;

/// <summary>What the map editor has saved is what the next start packs.</summary>
public sealed class EditedMapTests : IDisposable
{
    private const int Map = 101, Header = 44, Ground = Header, NoGround = 60000;

    private readonly Folder _folder = new();
    private readonly List<string> _told = [];
    private readonly byte[] _before;

    public EditedMapTests()
    {
        Directory.CreateSymbolicLink(_folder["maps"], Path.Combine(Stage.Source, "content", "maps"));
        _before = Bytes();
    }

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void ASavedMapCountsInsteadOfTheWrittenOne()
    {
        // Two layers of equal size follow the header, so the second starts half way through the
        // rest.
        var things = Header + (_before.Length - Header) / 2;
        byte[] noneAndPlain = [0, 0, 0, 100];
        byte[] saved = [.. noneAndPlain, .. _before[(Ground + noneAndPlain.Length)..things], 0x13, 0xEB, .. _before[(things + 2)..]];
        Save([.. _before[..Ground], .. saved]);
        Assert.Equal(saved, Bytes()[Ground..]);
        Assert.Empty(_told);
    }

    [Fact]
    public void WhatCanNotBePackedIsToldAndLeftAsItWas()
    {
        // A cell has two bytes, the high one first: 60000 becomes 234 and 96.
        Save([.. _before[..Ground], NoGround >> 8, NoGround & 0xFF, .. _before[(Ground + 2)..]]);
        Assert.Equal(_before, Bytes());
        Assert.Contains($"{NoGround}", Assert.Single(_told));

        Save(_before[..^2]);
        Assert.Equal(_before, Bytes());
        Assert.Single(_told);
    }

    private byte[] Bytes()
    {
        // Cleared before each read, so _told has only the messages of the latest one.
        _told.Clear();
        return new MapBundles(_folder[""], _told.Add)[Map].Bytes;
    }

    private void Save(byte[] map)
    {
        Directory.CreateDirectory(_folder["Assets/MapData"]);
        File.WriteAllBytes(_folder[$"Assets/MapData/{Map}.txt"], map);
    }
}
