namespace Match3;

/// <summary>Two rolls of wallpaper unroll over the screen, with a picture about the level on them.</summary>
public sealed class WallpapersLoadingScreenController : Component, ILoadingScreen
{
    private const string ANIM_PREPARE = "preparation";
    private const string ANIM_CLOSE = "rolling";
    private const string ANIM_IDLE_CLOSED = "idle_closed";
    private const string ANIM_IDLE_PREPARED = "idle_preopen";
    private const string ANIM_UNPREPARE = "unpreparation";

    private const string ENGINE_ANIM_IS_TIP_SHOWING = "IsTipShowing";
    private const string ENGINE_ANIM_IS_ROLL_HIDING = "IsHiding";
    private const string ENGINE_ANIM_IS_LOADING = "IsLoadingShowing";

    // The rolls are drawn for a screen of this shape.
    private const float SKELETON_X_SCALE_COEFFICIENT = 0.3457f;
    private const float SKELETON_Y_SCALE = 0.6f;
    private const float SKELETON_ASPECT_RATIO = 1.7204f;

    private const float TipSeconds = 0.3f;

    /// <summary>Narrower screens have a higher canvas.</summary>
    private const float CanvasAspect = 1.5f;

    [Authored] private Skeleton? _wallpapersSkeletonAnimator;
    [Authored] private Skeleton? _maskSkeletonAnimator;
    [Authored] private StateAnimator? _wallpapersAnimator;
    [Authored] private SceneObject? _scalingWallpapersParent;
    [Authored] private Image? _wallpapersImage;
    [Authored] private Image? _tipImage;

    /// <summary>While it loads, the player can't reach what the rolls don't cover yet, or no longer.</summary>
    [Authored] private SceneObject? _lock;

    private string _lastCalledAnimation = "";
    private bool _isTipShowing;

    public bool IsPrepared => !IsLoading && _lastCalledAnimation is ANIM_PREPARE or ANIM_IDLE_PREPARED;

    /// <summary>From the first roll to the last: until the screen is free again, nobody can prepare it or take it away.</summary>
    private bool IsLoading { get => _lock!.Active; set => _lock!.Active = value; }

    public void Prepare()
    {
        if (IsLoading || IsPrepared)
            return;
        // Told at once, so that a second call finds it.
        _lastCalledAnimation = ANIM_PREPARE;
        Begin(AnimateWallpapersPrepare());
    }

    public void Unprepare(Action? onUnprepared)
    {
        if (!IsPrepared)
        {
            onUnprepared?.Invoke();
            if (!IsLoading && _lastCalledAnimation.Length == 0)
                Disable();
            return;
        }
        _lastCalledAnimation = ANIM_UNPREPARE;
        Loom.QueueOnMainThread(AnimateWallpapersUnprepare(onUnprepared));
    }

    /// <summary>Takes away what has been prepared, and leaves a loading alone.</summary>
    public void DisableIfNotLoading() => Unprepare(null);

    public void Show(Action? onShowed)
    {
        _isTipShowing = false;
        Close(onShowed);
    }

    public void ShowTips(Action? onShowed)
    {
        SetTipImage(LoadingScreenTipsController.Instance.GetRandomActiveTip());
        _isTipShowing = true;
        Close(onShowed);
    }

    public void Hide(Action? onHided) => Loom.QueueOnMainThread(AnimateWallpapersCollapse(onHided));

    protected override void OnCreated() => ShowRolls(false);

    protected override void OnEnabled()
    {
        Screen.Changed += AdjustScales;
        AdjustScales();
    }

    protected override void OnDisabled() => Screen.Changed -= AdjustScales;

    /// <summary>The rolls stretch with the screen; the picture on them keeps its shape.</summary>
    private void AdjustScales()
    {
        float aspect = Screen.Width / (float)Screen.Height;
        float x = aspect * SKELETON_X_SCALE_COEFFICIENT, y = aspect > SKELETON_ASPECT_RATIO ? x : SKELETON_Y_SCALE;
        float higher = Math.Max(1, CanvasAspect / aspect);
        _scalingWallpapersParent!.LocalScale = new Vector3(x * higher, y * higher, 1);
        float least = Math.Min(1 / x, 1 / y);
        _wallpapersImage!.Owner.LocalScale = new Vector3(1 / x / least, 1 / y / least, 1);
    }

    /// <summary>Without a picture nothing hangs on the wallpaper.</summary>
    private void SetTipImage(TokenLibObject? picture)
    {
        _tipImage!.Enabled = picture is not null;
        if (picture is not null)
            ImageLoader.Instance.SetSpriteToImage(_tipImage, picture);
    }

    private void Close(Action? onShowed)
    {
        bool isPrepared = IsPrepared;
        IsLoading = true;
        Begin(AnimateWallpapersExpand(isPrepared, onShowed));
    }

    private void Begin(IEnumerator<Wait> routine)
    {
        ResetAnimations();
        EnableDelayed();
        Loom.QueueOnMainThread(routine);
    }

    private void ResetAnimations()
    {
        _wallpapersAnimator!.Set(ENGINE_ANIM_IS_ROLL_HIDING, false);
        _wallpapersSkeletonAnimator!.Clear(0);
        _maskSkeletonAnimator!.Clear(0);
    }

    /// <summary>The rolls come once they move: nobody should see them where they were left the last time.</summary>
    private void EnableDelayed()
    {
        Owner.Active = true;
        Loom.CallInNextFrame(() => ShowRolls(Owner.Active));
    }

    private void Disable()
    {
        ResetAnimations();
        ShowRolls(false);
        Owner.Active = false;
    }

    private void ShowRolls(bool isShown)
    {
        _wallpapersSkeletonAnimator!.Owner.Active = isShown;
        _maskSkeletonAnimator!.Owner.Active = isShown;
    }

    /// <summary>Until it has ended, or something else is played.</summary>
    private Wait Play(string animation)
    {
        _lastCalledAnimation = animation;
        _maskSkeletonAnimator!.Play(animation, loop: false);
        var playback = _wallpapersSkeletonAnimator!.Play(animation, loop: false);
        return Wait.Until(() => playback is null or { IsDone: true });
    }

    private IEnumerator<Wait> AnimateWallpapersPrepare()
    {
        yield return Play(ANIM_PREPARE);
        if (_lastCalledAnimation == ANIM_PREPARE)
            yield return Play(ANIM_IDLE_PREPARED);
    }

    private IEnumerator<Wait> AnimateWallpapersUnprepare(Action? onUnprepared)
    {
        yield return Play(ANIM_UNPREPARE);
        onUnprepared?.Invoke();
        if (_lastCalledAnimation == ANIM_UNPREPARE && !IsLoading)
            Disable();
    }

    private IEnumerator<Wait> AnimateWallpapersExpand(bool isPrepared, Action? onShowed)
    {
        if (!isPrepared)
            yield return Play(ANIM_PREPARE);
        yield return Play(ANIM_CLOSE);
        yield return Play(ANIM_IDLE_CLOSED);
        _wallpapersAnimator!.Set(ENGINE_ANIM_IS_LOADING, true);
        if (_isTipShowing)
        {
            _wallpapersAnimator.Set(ENGINE_ANIM_IS_TIP_SHOWING, true);
            yield return Wait.RealSeconds(TipSeconds);
        }
        onShowed?.Invoke();
    }

    private IEnumerator<Wait> AnimateWallpapersCollapse(Action? onHided)
    {
        if (_isTipShowing)
        {
            yield return Wait.RealSeconds(TipSeconds);
            _wallpapersAnimator!.Set(ENGINE_ANIM_IS_TIP_SHOWING, false);
            yield return Wait.RealSeconds(TipSeconds);
        }
        else
        {
            yield return Wait.RealSeconds(1);
        }
        _wallpapersAnimator!.Set(ENGINE_ANIM_IS_LOADING, false);
        _wallpapersAnimator.Set(ENGINE_ANIM_IS_ROLL_HIDING, true);
        yield return Wait.RealSeconds(1);
        IsLoading = false;
        Disable();
        onHided?.Invoke();
    }
}
