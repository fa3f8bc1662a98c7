using Kernova.Utils.Reflection;

namespace Mirel.Debuggers;

/// <summary>The windows and places that something still holds on to. What has gone from the screen should soon go from here, too.</summary>
public sealed class LivingThings : IDebugTextData
{
    private const double SecondsBetweenLooks = 1;

    private readonly List<(string Title, string Text)> _data = [];
    private double _lookedAt;

    public bool IsInited() => _data.Count > 0;

    public void UpdateData()
    {
        foreach (var element in Game.Current.Scenes.FindAll<UIBaseElement>())
            ReferencesMonitor.Watch(element);
        if (Location.LocationController.Current is { } place)
            ReferencesMonitor.Watch(place);
        GC.Collect();
        _data.Clear();
        _data.Add(("Living things", ReferencesMonitor.GetDesc()));
        _lookedAt = Time.RealNow;
    }

    public List<(string Title, string Text)> GetData()
    {
        if (!IsInited() || Time.RealNow - _lookedAt > SecondsBetweenLooks)
            UpdateData();
        return _data;
    }
}
