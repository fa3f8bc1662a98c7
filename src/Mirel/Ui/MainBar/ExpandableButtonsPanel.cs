using Match3;

namespace Kernova.UI;

/// <summary>A small group of buttons that folds open and shut.</summary>
[Requires(typeof(Area))]
public sealed class ExpandableButtonsPanel : Component
{
    /// <summary>Below this the buttons are too faint to be pressed.</summary>
    private const float LeastVisible = 0.1f;

    [Authored] private Vector2 _collapsedSize = new(100, 100);
    [Authored] private Vector2 _extendedSize = new(100, 100);
    [Authored] private float _animationTime = 0.4f;

    /// <summary>Lies behind the open panel, over the whole screen: a tap there closes it.</summary>
    [Authored] private SceneObject? _allScreenButton;

    [Authored] private List<SceneObject> _containedButtons = [];

    private readonly List<Image> _buttonImages = [];

    /// <summary>0 folded, 1 open.</summary>
    private float _visibility;

    [Authored]
    public bool IsPanelShowed { get; private set; }

    public void ShowPanel(bool needShow, bool animated)
    {
        IsPanelShowed = needShow;
        _allScreenButton.Alive()?.Active = needShow;
        if (animated)
            return;
        _visibility = needShow ? 1 : 0;
        UpdateView();
    }

    /// <summary>Bound to the panel's button in the template.</summary>
    public void OnPanelClick() => ShowPanel(!IsPanelShowed, animated: true);

    protected override void OnCreated()
    {
        foreach (var button in _containedButtons)
            _buttonImages.AddRange(button.GetAllInChildren<Image>(inactive: true));
    }

    protected override void OnStart() => ShowPanel(IsPanelShowed, animated: false);

    protected override void OnDisabled() => ShowPanel(false, animated: false);

    protected override void OnFrame()
    {
        if (IsPanelShowed ? _visibility >= 1 : _visibility <= 0)
            return;
        if (IsPanelShowed && _visibility <= 0)
            AudioManager.PlaySound(M3SoundEnum.SettingsPanelShow);
        else if (!IsPanelShowed && _visibility >= 1)
            AudioManager.PlaySound(M3SoundEnum.SettingsPanelHide);
        _visibility = Math.Clamp(_visibility + (IsPanelShowed ? 1 : -1) * Time.Delta / _animationTime, 0, 1);
        UpdateView();
    }

    private void UpdateView()
    {
        Owner.Area!.Size = Vector2.Lerp(_collapsedSize, _extendedSize, _visibility);
        foreach (var image in _buttonImages)
            image.Color = Color.White.WithAlpha(_visibility);
        foreach (var button in _containedButtons)
            button.Active = _visibility > LeastVisible;
    }
}
