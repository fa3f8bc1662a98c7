/*
 * Shows a toolbar button with its icon, number, key and frame, and hands clicks and wheel turns on
 * to its owner. Init comes first: it settles whether the button has variants or a number, which
 * decides if the wheel is heard and if the dots appear under the pointer. The dots are a view of
 * their own that only makes and colours them. The layer choice stands apart from the buttons: it
 * fills a drop-down with the names of the layers and turns the chosen name back into a layer.
 */
namespace LevelEditor;

/// <summary>One button of the toolbar.</summary>
public sealed class ToolbarToolView : Component, ITouchClick, ITouchWheel, ITouchEnter, ITouchExit
{
    [Authored] private Image _icon;
    [Authored] private Image _behind;
    [Authored] private Text _number;
    [Authored] private Text _key;
    [Authored] private SceneObject _frame;
    [Authored] private ItemStateInfoView? _states;

    private bool _hasStates;
    private bool _hasNumber;

    /// <summary>The wheel has turned over the chosen button.</summary>
    public event Action<float>? OnScrollEvent;

    public Action? OnClick { get; set; }

    public Sprite? Icon { set => _icon.Sprite = value; }

    public string KeyText { set => _key.Value = value; }

    public int Number { set => _number.Value = $"{value}"; }

    public bool Selected
    {
        get => _frame.Active;
        set => _frame.Active = value;
    }

    public int CurrentItemStateIndex { set => _states.Alive()?.SetIndex(value); }

    /// <summary>
    /// A single state leaves nothing to choose, so dots are made from two states on. Call it once
    /// for each button, as each call makes new dots.
    /// </summary>
    public void Init(int stateCount, bool hasNumber)
    {
        (_hasStates, _hasNumber) = (stateCount > 1, hasNumber);
        if (_hasStates)
            _states.Alive()?.Init(stateCount);
        if (hasNumber)
            Number = 1;
    }

    public void Show(Element element)
    {
        (_icon.Sprite, _icon.Color) = (element.Icon, element.Color.WithAlpha(1));
        _icon.Owner.LocalAngle = element.Angle;
        // Only a detail that lies behind the icon gets an image here. Without one the image is
        // hidden, so that nothing stays from the element shown before.
        var inside = element.Detail is { IsBehind: true } detail ? detail : null;
        _behind.Owner.Active = inside is not null;
        if (inside is not null)
            (_behind.Sprite, _behind.Color) = (inside.Sprite, inside.Color);
    }

    public void OnTouchClick(TouchEvent touch) => OnClick?.Invoke();

    public void OnTouchWheel(TouchEvent touch)
    {
        // The wheel counts only over the chosen button, and only if there is a variant or a number
        // to change.
        if (Selected && (_hasStates || _hasNumber))
            OnScrollEvent?.Invoke(touch.Wheel.Y);
    }

    public void OnTouchEnter(TouchEvent touch) => ShowStates(_hasStates);

    public void OnTouchExit(TouchEvent touch) => ShowStates(false);

    private void ShowStates(bool isShown) => _states.Alive()?.Owner.Active = isShown;
}

/// <summary>A dot for each variant, under the button while the pointer rests there.</summary>
public sealed class ItemStateInfoView : Component
{
    private static readonly Color Chosen = new(0, 1, 0, 1);
    private static readonly Color Other = new(0, 0, 0, 0.5f);

    [Authored] private Image _indicator;

    private Image[] _indicators = [];

    public void Init(int count)
    {
        _indicators = new Image[count];
        for (int i = 0; i < count; i++)
        {
            _indicators[i] = _indicator.Copy(Owner);
            (_indicators[i].Owner.Name, _indicators[i].Owner.Active) = ($"{i}", true);
        }
    }

    /// <summary>
    /// Recolours all dots, so the former choice needs no memory. An index outside the range leaves
    /// none chosen.
    /// </summary>
    public void SetIndex(int index)
    {
        for (int i = 0; i < _indicators.Length; i++)
            _indicators[i].Color = i == index ? Chosen : Other;
    }
}

/// <summary>The layer that removing, turning and filling are for.</summary>
public sealed class LayerSettingsView : Component
{
    [Authored] private DropDown _dropDown;

    public event Action<Layer>? OnLayerChanged;

    /// <summary>
    /// Works because the options are the enum's own names, as written in OnStart; other texts would
    /// make Parse throw.
    /// </summary>
    public Layer Layer => Enum.Parse<Layer>(_dropDown.Chosen);

    /// <summary>
    /// The index is ignored: the layer is read by its name, so the order of the options doesn't
    /// matter here.
    /// </summary>
    public void ChangeLayer(int index) => OnLayerChanged?.Invoke(Layer);

    protected override void OnStart()
    {
        // Compared as unsigned numbers, a negative value comes after the others: -1 turns into
        // 4294967295.
        _dropDown.Options = [.. Enum.GetValues<Layer>().OrderBy(static layer => (uint)layer).Select(static layer => $"{layer}")];
        _dropDown.Changed.Add(ChangeLayer);
    }
}
