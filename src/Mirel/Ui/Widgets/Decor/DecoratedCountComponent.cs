namespace Kernova.UI;

/// <summary>The small number on a reward or a thing.</summary>
public sealed class DecoratedCountComponent : Component
{
    [Authored] private Text? _count;
    [Authored] private string _countPrefix = "";

    /// <summary>"x15" with the prefix "x".</summary>
    public void SetCount(string count) => SetText(_countPrefix + count);

    /// <summary>As it is, without the prefix.</summary>
    public void SetText(string text)
    {
        _count.Alive()?.Value = text;
    }

    public void SetTime(int seconds) => SetText(StringFormatter.GetFormattedTime(seconds, StringFormatter.TimeFormat.CompactLocalizedNoDaysTime));

    public void SetPrefix(string prefix) => _countPrefix = prefix;

    public void SetActive(bool active) => Owner.Active = active;

    public void SetAnchors(CounterAnchors anchors)
    {
        if (anchors.IsNeedOverride)
            Owner.Area!.Anchors = new Anchors(anchors.Min, anchors.Max);
    }
}
