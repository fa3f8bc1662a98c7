/*
 * Tints the main camera's picture through a material that SepiaParms fills once, when the
 * singleton is created. Depth, SepiaFilterEnabled and the StartLocation signal lead to Apply,
 * which alone decides whether the camera carries the material. While it does, late frames are
 * timed up to their end until the meter stops, and its average goes to CompleteMeasure, which may
 * turn the filter off and writes the outcome to the save.
 */
namespace Mirel.Location;

/// <summary>The colours of old photographs.</summary>
public sealed class SepiaParms : DataAsset
{
    /// <summary>How much each colour counts for the brightness.</summary>
    [Authored] public Color color { get; set; } = new(0.299f, 0.587f, 0.114f);

    [Authored] public float red { get; set; } = 1.2f;

    [Authored] public float green { get; set; } = 1;

    [Authored] public float blue { get; set; } = 0.8f;

    /// <summary>
    /// Read at each Apply rather than in ApplyTo: it caps what Depth can reach, so Depth 0.5 gives
    /// _Depth 0.5 * 0.8 = 0.4.
    /// </summary>
    [Authored] public float maxSepiaPower { get; set; } = 0.8f;

    public void ApplyTo(Material material)
    {
        material.SetColor("_Color", color);
        material.SetFloat("_SepiaRed", red);
        material.SetFloat("_SepiaGreen", green);
        material.SetFloat("_SepiaBlue", blue);
    }
}

/// <summary>Shows the location as a memory. Where that makes drawing too slow, it switches itself off for good.</summary>
public sealed class FullscreenSepia : MBSingleton<FullscreenSepia>
{
    private const int TOTAL_METER_COUNT = 50;
    private const int MAX_SEPIA_TIME_MS = 20;

    private readonly Material _material = new("Sepia");
    private AverageTimeMeter _averageTimeMeter = null!;
    private float _colorRange;
    private bool _shouldApplySepiaFilter;
    private bool _isLocationStarted;

    [Authored] private SepiaParms _currentSepia = new();

    public bool SepiaFilterEnabled
    {
        get => _shouldApplySepiaFilter;
        set
        {
            _shouldApplySepiaFilter = value;
            Apply();
        }
    }

    /// <summary>How strong it is, from 0 to 1.</summary>
    public float Depth
    {
        get => _colorRange;
        set
        {
            // A switched-off filter keeps its last depth; a value set meanwhile is dropped, not
            // remembered for later.
            if (!_shouldApplySepiaFilter)
                return;
            _colorRange = Math.Clamp(value, 0, 1);
            Apply();
        }
    }

    private static EventSignal StartLocation => SignalsContext.GetEventSignalByEvent(nameof(EventEnum.StartLocation));

    /// <summary>
    /// Compares with this very material, so that another effect on the camera is neither timed nor
    /// removed.
    /// </summary>
    private bool IsShown => MainCamera?.Effect == _material;

    protected override void OnCreated()
    {
        _currentSepia.ApplyTo(_material);
        _averageTimeMeter = new AverageTimeMeter(TOTAL_METER_COUNT, CompleteMeasure);
        _shouldApplySepiaFilter = true;
        StartLocation.AddListener(OnStartLocation);
    }

    protected override void OnDestroyed() => StartLocation.RemoveListener(OnStartLocation);

    /// <summary>From here until the end of the frame the picture is drawn.</summary>
    protected override void OnLateFrame()
    {
        if (!IsShown || _averageTimeMeter.MeasureIsStoped)
            return;
        _averageTimeMeter.BeginMeasure();
        StartRoutine(EndMeasure());
    }

    private IEnumerator<Wait> EndMeasure()
    {
        yield return Wait.EndOfFrame;
        _averageTimeMeter.EndMeasure();
    }

    private void OnStartLocation(string evt, string? item, string? location, int value)
    {
        _isLocationStarted = true;
        Apply();
    }

    private void Apply()
    {
        // Without a camera the state stays in the fields, and the next Apply that finds one picks
        // it up.
        if (MainCamera is not { } camera)
            return;
        bool isSeen = _shouldApplySepiaFilter && _isLocationStarted && _colorRange > 0;
        _material.SetFloat("_Depth", _colorRange * _currentSepia.maxSepiaPower);
        if (isSeen)
            camera.Effect = _material;
        else if (IsShown)
            camera.Effect = null;
    }

    private void CompleteMeasure(long average)
    {
        // Goes through the property, so that Apply takes the material off at once; an average of
        // exactly 20 already counts as too slow.
        if (average >= MAX_SEPIA_TIME_MS)
            SepiaFilterEnabled = false;
        SaveFacade.UserInfo.DisableSepia = !SepiaFilterEnabled;
    }
}
