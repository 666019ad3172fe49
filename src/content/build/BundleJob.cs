namespace Content;

/// <summary>One bundle to be made. The key changes with everything that its contents depend on.</summary>
internal sealed record BundleJob(string Name, string Key, Func<Parcel> Make, int Weight = 1)
{
    public const ulong Filler = 783;

    /// <summary>Bytes in front of the archive: figures add twice the last digit of their number.</summary>
    public ulong Offset =>
        Name.StartsWith("char", StringComparison.Ordinal) && long.TryParse(Name[4..], out long image)
            ? Filler + 2 * (ulong)(image % 10) : Filler;

    public string File => Name + ".assetbundle";

    /// <summary>The contents of both in one bundle.</summary>
    public BundleJob With(BundleJob? other) => other == null ? this
        : this with { Key = Stamp.Of([Key, other.Key]), Make = () => Make().Add(other.Make()), Weight = Weight + other.Weight };
}
