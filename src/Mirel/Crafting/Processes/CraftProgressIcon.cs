namespace Mirel.Crafting;

/// <summary>A ring that fills while something is made. Then the thing in its middle waits to be taken.</summary>
public sealed class CraftProgressIcon : RootObject
{
    private const float IconScale = 0.8f;

    [Authored] private Button _button;
    [Authored] private SceneObject _itemIcon;
    [Authored] private SceneObject _iconCenter;
    [Authored] private SceneObject _iconBack;
    [Authored] private SceneObject _iconComplete;
    [Authored] private Image _iconFill;

    private bool? _isComplete;

    /// <summary>The player takes what is ready.</summary>
    public Action? OnFinishCraft { get; set; }

    /// <summary>The player wants to know how long it still takes.</summary>
    public Action? OnShowCraftWindow { get; set; }

    public bool ProgressComplete
    {
        set
        {
            if (_isComplete == value)
                return;
            _isComplete = value;
            _iconComplete.Active = value;
            _iconCenter.Active = _iconBack.Active = _iconFill.Owner.Active = !value;
        }
    }

    public TokenLibObject IconItem
    {
        set
        {
            var icon = ImageLoader.Instance.CreateChildImageIcon(new ImageSettingsVO(value, _itemIcon) { Scale = IconScale, UseTimer = true });
            icon.Owner.Area!.Size = _itemIcon.Area!.Size;
        }
    }

    /// <param name="progress">From 0 to 100.</param>
    public void ShowProgress(float progress) => _iconFill.FillAmount = progress / 100;

    protected override void OnCreated() => _button.Click.Add(Press);

    private void Press()
    {
        if (InterfaceController.Instance.IsMainUIActive)
            (_isComplete == true ? OnFinishCraft : OnShowCraftWindow)?.Invoke();
    }
}
