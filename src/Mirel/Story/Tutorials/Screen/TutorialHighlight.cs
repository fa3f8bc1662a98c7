using Mirel.Tutorial.Configs;
using UI.Custom;

namespace UI.Tutorial;

/// <summary>The shadow with its bright zone, what catches taps, and the hand.</summary>
public sealed class TutorialHighlight : Component
{
    /// <summary>So much of the hand hangs below its finger tip. At the lower edge it is seen whole, too.</summary>
    private const float HandHeight = 84;

    [Authored] private CustomUiSlice _shadowHighlight;
    [Authored] private MovingHandController _pointingHand;

    private bool _hidePointerWithHud;
    private bool _usesPointer;

    /// <summary>Lies over the whole screen.</summary>
    [Authored]
    public Button ScreenButton { get; private set; }

    /// <summary>Lies over the bright zone.</summary>
    [Authored]
    public Button TargetButton { get; private set; }

    public void Bind(Action onScreenClick, Action onTargetClick)
    {
        ScreenButton.Click.Clear();
        TargetButton.Click.Clear();
        ScreenButton.Click.Add(onScreenClick);
        TargetButton.Click.Add(onTargetClick);
    }

    public void Setup(TokenTutorialHighlight token)
    {
        _shadowHighlight.SetRoundness(token.ShadowRoundness);
        _shadowHighlight.Owner.Active = ScreenButton.Owner.Active = token.WindowType != WindowType.Transparent;
        SetReacting(ScreenButton, token.ClickMode != ClickMode.Through, catches: token.ClickMode != ClickMode.Through);
        SetReacting(TargetButton, token.ClickMode == ClickMode.Transfer, catches: token.ClickMode != ClickMode.Through);
        _usesPointer = token.UsePointer;
        _pointingHand.SetFlip(token.FlipPointer);
        FollowHud(!token.UiSetup.IsFilled() && (token.ObjectName.IsFilled() || token.Tag.IsFilled() || token.TilePos is not null));
    }

    public void HighlightTarget(Vector2 center, Vector2 size)
    {
        _shadowHighlight.SetInnerRect(Rect.Around(center, size).Intersect(new Rect(0, 0, Owner.Area!.Size.X, Owner.Area.Size.Y)));
        var zone = TargetButton.Owner.Area!;
        (zone.AnchoredPosition, zone.Size) = (center, size);
    }

    /// <param name="end">Where the hand drags to; null for a mere tap.</param>
    public void ProcessPointerAnimation(Vector2 position, Vector2? end)
    {
        position.Y = Math.Max(position.Y, HandHeight);
        if (end is { } aim)
            _pointingHand.AnimateMove(position, aim);
        else
            _pointingHand.AnimateClick(position);
    }

    public void Stop()
    {
        _pointingHand.StopAnimations();
        FollowHud(false);
    }

    protected override void OnDestroyed() => FollowHud(false);

    private static void SetReacting(Button button, bool reacts, bool catches)
    {
        button.Interactable = reacts;
        button.Get<Graphic>()!.CatchesTouches = catches;
    }

    /// <summary>While the main bar is away the player can't use the place, so nothing points there.</summary>
    private void FollowHud(bool follows)
    {
        if (PanelsVisiblityManager.HasInstance() && _hidePointerWithHud != follows)
        {
            if (follows)
                PanelsVisiblityManager.Instance.OnActivityChange += ShowPointer;
            else
                PanelsVisiblityManager.Instance.OnActivityChange -= ShowPointer;
            _hidePointerWithHud = follows;
        }
        ShowPointer(!follows || PanelsVisiblityManager.Instance.IsActive);
    }

    private void ShowPointer(bool isShown) => _pointingHand.Owner.Active = _usesPointer && isShown;
}
