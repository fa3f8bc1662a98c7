namespace UI.Drop;

/// <summary>One thing on its way to the player. It can be tapped; an open window hides and holds it.</summary>
public sealed class DropItem : Component
{
    /// <summary>Seconds for which the trail outlives it.</summary>
    private const float TrailRest = 0.5f;

    private DropItemMover _dropMover = null!;
    private IDropAcceptor? _dropAcceptor;
    private SpriteRenderer? _sprite;
    private SceneObject? _trail;
    private int _amount;
    private bool _isDropStarted;
    private bool _isDropFinished;
    private bool _isVisible;

    [Authored] private SceneObject _icon;

    /// <summary>Stands beside the first of several.</summary>
    [Authored] private Text? _count;
    [Authored] private BoxCollider _collider;

    public string ItemName { get; private set; } = "";

    private static bool IsFree => !InterfaceController.Instance.HasActiveWindows;

    /// <param name="target">It may also be told of the flight.</param>
    public void Init(Vector3 position, IDropTarget? target, string iconName, int iconSize, string defaultName, string item, int count)
    {
        if (_count.Alive() is { } label)
            (label.Value, label.Owner.Active) = ($"+{count}", count > 1);
        ItemName = item;
        _amount = PortfolioManager.Instance.ItemsCount(item);
        _dropAcceptor = target as IDropAcceptor;
        (Owner.LocalPosition, Owner.LocalScale) = (position - Vector3.UnitZ, Vector3.One);
        var settings = new ImageSettingsVO(new TokenLibObject(iconName, ""), _icon) { isGUIItem = false, iconSize = iconSize };
        _sprite = ImageLoader.Instance.CreateIconObject(settings, new TokenLibObject(defaultName, ""));
        _collider.Size = new Vector2(iconSize);
        (_isVisible, _isDropStarted, _isDropFinished) = (true, false, false);
        // The number has faded at the end of the flight before.
        SetAlpha(1);
        Owner.Active = true;
        _dropMover = DropItemMover.CreateFor(this, target);
        // A button that comes in for it alone would only lie over the window that holds it.
        if (IsFree || target is not IPassiveCounter)
            DropStarted();
    }

    public void ForceMoving() => _dropMover.ForceMoving();

    public void ForceFinish()
    {
        DropStarted();
        Rest(0);
        DropFinished();
    }

    public void SetVisibility(bool visible)
    {
        if (_isVisible == visible)
            return;
        _isVisible = visible;
        SetAlpha(visible ? 1 : 0);
        _trail.Alive()?.Active = visible;
    }

    /// <param name="step">From 0 to 1, where nothing shows any more.</param>
    public void SetFadeStep(float step) => SetAlpha(1 - step);

    public void TryShowTrail(string? trailPath)
    {
        if (trailPath is null)
            return;
        if (Assets.Get<SceneObject>(trailPath) is not { } template)
        {
            Log.Error(this, $"Can't instantiate drop trail from 'Resources/{trailPath}'");
            return;
        }
        _trail = template.Copy(Owner);
        _trail.LocalPosition = new Vector3(0, 0, 0.01f);
    }

    protected override void OnFrame()
    {
        SetVisibility(IsFree);
        if (!IsFree)
            return;
        DropStarted();
        if (_dropMover.IsComplete)
            OnMovingComplete();
        else
            _dropMover.Move();
    }

    private void OnMovingComplete()
    {
        AudioManager.PlaySound(SoundEnum.RewardPickup);
        Rest(TrailRest);
        DropFinished();
    }

    /// <summary>Back to the pool.</summary>
    private void Rest(float trailSeconds)
    {
        if (_trail.Alive() is { } trail)
        {
            trail.SetParent(Owner.Parent, keepWorld: true);
            trail.Destroy(trailSeconds);
        }
        _icon.DestroyChildren();
        (_trail, _sprite) = (null, null);
        Owner.Active = false;
    }

    private void SetAlpha(float alpha)
    {
        _sprite.Alive()?.Alpha = alpha;
        _count.Alive()?.Alpha = alpha;
    }

    private void DropStarted()
    {
        if (!_isDropStarted)
            _dropAcceptor?.DropStarted(ItemName, _amount);
        _isDropStarted = true;
    }

    private void DropFinished()
    {
        if (!_isDropFinished)
            _dropAcceptor?.DropFinished(ItemName, _amount);
        _isDropFinished = true;
    }
}
