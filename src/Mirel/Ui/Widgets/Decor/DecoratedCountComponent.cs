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

/// <summary>A short word on a coloured plate.</summary>
public sealed class DecoratedLabelComponent : Component
{
    [Authored] private Sprite? _green;
    [Authored] private Sprite? _violet;
    [Authored] private Sprite? _blue;
    [Authored] private Sprite? _red;
    [Authored] private Text? _text;
    [Authored] private Image? _image;

    public enum Color
    {
        none = 0,
        blue = 1,
        red = 2,
        green = 3,
        violet = 4,
    }

    public void SetText(string text)
    {
        _text.Alive()?.Value = text;
    }

    public void SetActive(bool active) => Owner.Active = active;

    public void SetSkin(Color color)
    {
        if (_image.Alive() is { } plate)
            plate.Sprite = color switch
            {
                Color.violet => _violet,
                Color.green => _green,
                Color.blue => _blue,
                _ => _red,
            };
    }
}

/// <summary>A close button with ornaments at both sides; it is in the right one.</summary>
public sealed class DecoratedCloseComponent : Component
{
    [Authored] private SceneObject? _rightDecorPrefab;
    [Authored] private SceneObject? _leftDecorPrefab;

    private Action? _closeAction;

    public Button? CloseButton { get; private set; }

    /// <summary>Before the button is there, the last action waits for it.</summary>
    public void AddListener(Action action)
    {
        if (CloseButton.Alive() is { } button)
            button.Click.Add(action);
        else
            _closeAction = action;
    }

    public void RemoveAllListeners() => CloseButton.Alive()?.Click.Clear();

    protected override void OnCreated()
    {
        CloseButton = _rightDecorPrefab.Alive()?.Copy(Owner).GetInChildren<Button>();
        if (_closeAction is { } waiting)
            AddListener(waiting);
        _leftDecorPrefab.Alive()?.Copy(Owner);
    }
}
