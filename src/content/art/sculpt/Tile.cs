namespace Art;

/// <summary>Room for what is found out about the samples of one small square of a picture.</summary>
internal sealed class Tile(int samples, int solids)
{
    public readonly PointList At = new(samples), Normal = new(samples);
    public readonly float[] Depth = new float[samples];
    public readonly bool[] Hit = new bool[samples];

    /// <summary>Soft light changes little within a pixel: samples that lie close together share one of these spots.</summary>
    public readonly PointList Spot = new(samples), SpotNormal = new(samples);
    public readonly float[] Open = new float[samples], Sun = new float[samples];
    public readonly int[] SpotOf = new int[samples];

    public readonly int[] Near = new int[solids], Around = new int[solids], Before = new int[solids], Shown = new int[solids];
    public readonly float[] Shares = new float[solids * System.Numerics.Vector<float>.Count];
}
