using Kernova.UI.Setup;
using Mirel.Tutorial;
using Mirel.Tutorial.Configs;
using UI.Setup.Tutorial;

namespace UI.Tutorial;

/// <summary>Where on the screen the target lies.</summary>
public enum LayoutVariant
{
    AtTopLeft = 0,
    AtTopRight = 1,
    AtBottomLeft = 2,
    AtBottomRight = 3,
}

/// <summary>
/// Darkens all but the target of a tutorial, points at it and says what to do. It asks in every frame where the target is, and
/// hides while that can't be seen.
/// </summary>
public sealed class TutorialScreen : UIPanel<TutorialScreenSetup>
{
    private const int InFront = 10;
    private const int BehindWindows = -10;

    /// <summary>In frames.</summary>
    private const int ToldEvery = 120;

    /// <summary>In seconds. The player first sees what the last step has brought.</summary>
    private const float PauseBefore = 2;

    /// <summary>The last seconds of the pause, in which the camera goes to the target.</summary>
    private const float CameraTime = 1.2f;

    [Authored] private TutorialHighlight _highlight;
    [Authored] private TutorialFixedBubble _fixedBubble;
    [Authored] private TutorialFloatingBubble _floatingBubble;

    private Canvas _canvas = null!;
    private TokenTutorialHighlight? _token;
    private TargetRectProvider? _rectProvider;
    private TargetRectProvider? _rectMovingProvider;
    private bool _breakOnTargetLost;
    private bool _cameraHasFocused;

    /// <summary>Something else was on the screen, or the screen was another one.</summary>
    private bool _wasAway;

    private float _pauseLeft;

    public override bool IsReusable => true;

    public override void InitWith(TutorialScreenSetup? setup)
    {
        if (setup is null)
            return;
        ReleaseCamera();
        _canvas = Get<Canvas>()!;
        _highlight.Bind(OnScreenButtonClick, OnTargetZoneClick);
        (_token, _rectProvider, _breakOnTargetLost) = (setup.HighlightToken, setup.RectSource, setup.BreakOnTargetLost);
        _rectMovingProvider = CreateMovingProvider(_token);
        _highlight.Setup(_token);
        _fixedBubble.Setup(_token);
        _floatingBubble.Setup(_token);
        _canvas.Order = _token.IsBehindUi ? BehindWindows : InFront;
        _canvas.Enabled = false;
        _pauseLeft = PauseBefore;
    }

    public override void Close()
    {
        base.Close();
        _highlight.Stop();
        ReleaseCamera();
        _rectProvider = null;
    }

    public void OnScreenButtonClick() => SignalsContext.Dispatch(EventEnum.TutorialWindowClicked);

    public void OnTargetZoneClick()
    {
        _rectProvider?.OnHighlightedZoneClick();
        SignalsContext.Dispatch(EventEnum.TutorialHighlightClicked);
    }

    protected override void OnCreated()
    {
        Localization.Instance.OnLocalizationUpdate += Translate;
        Screen.Changed += NoteChange;
    }

    protected override void OnDestroyed()
    {
        Localization.Instance.OnLocalizationUpdate -= Translate;
        Screen.Changed -= NoteChange;
    }

    /// <summary>By now camera, windows and walkers have moved.</summary>
    protected override void OnLateFrame()
    {
        if (_token is not { } token || InterfaceNeighbours.Course.IsSkippingNow)
            return;
        if (_rectProvider is not { } provider || InterfaceNeighbours.Course.IsSceneLoading || PointingHand.IsPointing || provider.IsOutOfReach)
        {
            _canvas.Enabled = false;
            _wasAway = true;
            // In another place the camera follows the avatar again.
            if (_cameraHasFocused && _rectProvider is { IsElsewhere: true })
                ReleaseCamera();
            return;
        }
        var zone = provider.GetRectForCanvas(_canvas);
        if (_pauseLeft > 0)
        {
            // A target that comes back later is no surprise either.
            if (zone != default || _breakOnTargetLost)
                _pauseLeft -= Time.RealDelta;
            if (_pauseLeft < CameraTime && zone != default)
                FocusCamera(token, provider);
            return;
        }
        // Once the player has moved the target off the screen, nobody insists on it. A hand on its edge would point at nothing.
        _canvas.Enabled = zone != default && Rect.FromCorners(Vector2.Zero, _canvas.Owner.Area!.Size).Contains(zone.Center);
        if (zone != default)
        {
            // A level, the cauldron or a scene has: the player is led back.
            if (_wasAway && !_canvas.Enabled)
                _cameraHasFocused = false;
            _wasAway = false;
            Place(token, provider, zone);
        }
        else if (_breakOnTargetLost)
        {
            TutorialsManager.Instance.BreakCurrent();
        }
    }

    private static TargetFromUi? CreateMovingProvider(TokenTutorialHighlight token) => token.UiSetup.IsFilled() && token.PointerMoveToUiElementPath.IsFilled()
        ? new TargetFromUi(token.UiSetup, token.PointerMoveToUiElementPath, token.GetSizeProvider(), token.PointerMoveToOffset)
        : null;

    private static LayoutVariant ChooseVariant(Vector2 anchor, Vector2 screen) => (anchor.Y >= screen.Y / 2, anchor.X < screen.X / 2) switch
    {
        (true, true) => LayoutVariant.AtTopLeft,
        (true, false) => LayoutVariant.AtTopRight,
        (false, true) => LayoutVariant.AtBottomLeft,
        (false, false) => LayoutVariant.AtBottomRight,
    };

    private void NoteChange() => _wasAway = true;

    private void Translate()
    {
        if (_token is not { } token)
            return;
        _fixedBubble.Translate(token);
        _floatingBubble.Translate(token);
    }

    private void Place(TokenTutorialHighlight token, TargetRectProvider provider, Rect zone)
    {
        FocusCamera(token, provider);
        var anchor = zone.Center + token.DialogOffset;
        int variant = token.LayoutVariant ?? (int)ChooseVariant(anchor, _canvas.Owner.Area!.Size);
        _fixedBubble.SetLayout(variant);
        _floatingBubble.SetLayout(anchor, variant);
        Vector2? dragEnd = _rectMovingProvider?.GetRectForCanvas(_canvas) is { } end && end != default ? end.Center + token.PointerMoveToOffset : null;
        _highlight.ProcessPointerAnimation(zone.Center + token.PointerOffset, dragEnd);
        _highlight.HighlightTarget(zone.Center, zone.Size);
        if (MoveTeller.IsWanted && Time.Frame % ToldEvery == 0)
            TellTarget(zone.Center);
    }

    private void FocusCamera(TokenTutorialHighlight token, TargetRectProvider provider)
    {
        if (_cameraHasFocused)
            return;
        _cameraHasFocused = true;
        provider.FocusCamera(token.NeedCameraFocus, token.CameraFocusOffset);
    }

    private void TellTarget(Vector2 target)
    {
        var area = _canvas.Owner.Area!;
        var place = _canvas.TouchCamera!.WorldToScreen(_canvas.Owner.LocalToWorld(new Vector3(target + area.Rect.Min, 0))).AsVector2();
        MoveTeller.Tell(place, place);
    }

    private void ReleaseCamera()
    {
        _rectProvider?.FocusCamera(focus: false, Vector2.Zero);
        _cameraHasFocused = false;
    }
}
