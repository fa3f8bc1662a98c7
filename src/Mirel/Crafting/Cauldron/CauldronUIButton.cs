/*
 * Answers a click with a hint over the avatar while the cauldron is unavailable, and otherwise
 * starts the crafting animation unless something else is going on. A click that comes while that
 * animation is ending is remembered, and OnFrame repeats it once the ending is over. SetAvailable
 * and RefreshBudge may be called in either order, since each keeps its value in a field.
 */
using GameCore.Scripting;
using Scripts.Scripting;
using UI.Setup.MainUI;

namespace UI;

/// <summary>Leads to the cauldron of the place. Before it is there, the avatar says so.</summary>
public sealed class CauldronUIButton : UIMainButton<CauldronButton>
{
    public const string CAULDRON_INACTIVE_TEXT_KEY = "cauldron.inactive";

    private const float HintSeconds = 2;

    [Authored] private SceneObject _hotBudge;
    [Authored] private Button _button;
    [Authored] private Image _imageIcon;
    [Authored] private Sprite? _activeCauldronSprite;
    [Authored] private Sprite? _inactiveCauldronSprite;
    [Authored] private UIScaleBounce _bounce;

    private bool _isAvailable;
    private bool _isHot;

    /// <summary>The player wants to go back to the cauldron while it still leaves.</summary>
    private bool _isWantedAgain;

    private static bool IsScriptExecuting => ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance is { IsExecuting: true };

    public void RefreshBudge(bool isHot)
    {
        _isHot = isHot;
        // Heat reported while the cauldron is unavailable stays hidden but is kept in the field
        // for SetAvailable.
        _hotBudge.Active = isHot && _isAvailable;
    }

    public void SetAvailable(bool isAvailable)
    {
        _isAvailable = isAvailable;
        // Runs after the new availability is stored: RefreshBudge(true) and then
        // SetAvailable(true) shows the badge.
        RefreshBudge(_isHot);
        _imageIcon.Sprite = isAvailable ? _activeCauldronSprite : _inactiveCauldronSprite;
    }

    public Vector2? GetDropPosition() => RestingPlaceOf(_imageIcon.Owner);

    public void BounceImpulse() => _bounce.Impulse();

    public void SetButtonEnabled(bool isEnabled) => _button.Enabled = isEnabled;

    protected override void OnFrame()
    {
        if (!_isWantedAgain || LocationCraftAnimationProcessor.Instance.IsEnding)
            return;
        // Cleared before the click, so that a wish which the click itself sets again is not lost.
        _isWantedAgain = false;
        ObjectScene.LetStoryGoFirst();
        OnButtonClick();
    }

    /// <summary>Under a window, or on the way into a level, the player wants something else.</summary>
    protected override void OnDisabled() => _isWantedAgain = false;

    protected override void OnButtonClickWhenReady()
    {
        if (LocationController.Current is not { } location)
            return;
        var avatar = location.Avatar.GetAvatarObject();
        if (!_isAvailable)
        {
            if (avatar is not null)
                LocationNeighbours.Bubbles.Say(avatar, CAULDRON_INACTIVE_TEXT_KEY, HintSeconds);
            return;
        }
        // These clicks are dropped, not remembered, because this check comes before the one for
        // the ending.
        if (avatar is { IsInteracting: true } || !InterfaceController.Instance.IsMainUIActive || IsScriptExecuting)
            return;
        if (LocationCraftAnimationProcessor.Instance.IsEnding)
        {
            _isWantedAgain = true;
            return;
        }
        LocationNeighbours.Bubbles.ResetTouchFocus(null);
        location.Avatar.AbortMovement();
        LocationCraftAnimationProcessor.Instance.ShowAnimated(null);
    }
}
