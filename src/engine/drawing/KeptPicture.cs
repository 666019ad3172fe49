namespace Engine;

// Where all that is shown changes, the window keeps its last picture until the next one is complete.
internal sealed partial class Runtime
{
    private const double LongestKept = 1;                                  // seconds: a picture may never come

    /// <summary>Frames in which nothing is read and nothing appears. What has been read is put to use in the next one or two, and may ask
    /// for more.</summary>
    private const int Calm = 3;

    private double? _keptUntil;
    private int _calm;
    private bool _isOpen;                                                  // something has been shown
    private bool _isCut;                                                   // it went on before all was there

    /// <summary>A node has been made or switched on since the last frame began.</summary>
    public bool HasAppeared;

    /// <summary>This frame isn't shown.</summary>
    public bool IsPictureKept => _keptUntil != null;

    /// <summary>Nobody will see this frame, and the next ones will hold more. At the start the graphics driver gets ready
    /// meanwhile.</summary>
    private bool LacksSomething => _isOpen && IsPictureKept && (IsReading || HasAppeared);

    /// <summary>What cameras have painted until now may lack something.</summary>
    public bool PaintsAnew => IsPictureKept || _isCut;

    /// <summary>When the window last went on from one picture to the next. Nobody can mean yet what it doesn't show.</summary>
    public double Uncovered { get; private set; } = double.NegativeInfinity;

    /// <summary>Until when it had shown the picture before.</summary>
    public double Covered { get; private set; } = double.NegativeInfinity;

    public void KeepPicture()
    {
        Covered = _keptUntil == null ? Now : Covered;
        _keptUntil ??= Now + LongestKept;
        _calm = 0;
    }

    private void Uncover()
    {
        _isCut = false;
        if (_keptUntil is not { } end)
            return;
        if (_isOpen)
            Uncovered = Now;
        _calm = IsReading ? 0 : HasAppeared ? 1 : _calm + 1;
        HasAppeared = false;
        if (_calm < Calm && Now < end)
            return;
        _isCut = _calm < Calm;
        (_keptUntil, _isOpen) = (null, true);
    }
}
