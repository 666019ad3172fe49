namespace Engine;

/// <summary>Makes shipped bundles while the program runs already.</summary>
public interface IBundleMaker
{
    /// <summary>Ends when the file is there or has failed; none if it is not to come. It
    /// comes before all others now. Any thread may ask.</summary>
    Task? Coming(string path);

    /// <summary>Whether the file is to come, without a wish for it.</summary>
    bool Makes(string path) => Coming(path) != null;
}
