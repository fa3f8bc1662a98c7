/*
 * Shows a garden gate with the house and postbox of the loading place, held still by Prepare until
 * the loading ends. ConfigurateWith picks the house and may run several times. HideProgress sets
 * the background moving and plays the unlock clip, whose completion leads through the opening clip
 * to the start button. The press, which a loading after comics makes by itself, fades and zooms,
 * then calls OnProgressHided.
 */
using Bundles;
using Kernova.Bundles;
using Kernova.Connection;

namespace Mirel.Travel;

/// <summary>
/// The garden gates of the place that loads. They are locked until it is there; then they open, and the player goes through
/// them.
/// </summary>
[LogSegment(LogSegment.ui)]
public sealed class LoadingScreenVisualGates : LoadingScreenVisual
{
    private const string GATES_LOCKED = "idle_closed_with_lock";
    private const string GATES_UNLOCK = "lock_remove";
    private const string GATES_OPEN = "open";
    private const string GATES_OPENED = "idle_open";
    private const string HOUSES_RES_PATH = "Loading/Houses/";
    private const string HOUSES_BUNDLE_PATH = "houses/";
    private const string POSTBOXES_PATH = "Loading/Postboxes/";
    private const string POSTBOX_NONAME = "noname";
    private const string InitContent = "init";
    private const string INIT_HOUSE = "ml_1_01_alfred";

    private const float CloudSpeed = 5;
    private const float PictureFadeSeconds = 0.5f;

    [Authored] private SceneObject? _backLayer;
    [Authored] private SceneObject? _frontLayer;
    [Authored] private Skeleton? _gatesSkeleton;
    [Authored] private List<SceneObject> _clouds = [];
    [Authored] private SceneObject? _houseHolder;
    [Authored] private SceneObject? _postboxHolder;
    [Authored] private LayoutParams _layoutParams = new();
    [Authored] private ZoomParams _zoomParams = new();

    private Skeleton[] _environmentSkeletons = [];
    private Particles[] _environmentParticles = [];
    private bool _needAnimateClouds;
    private string _houseName = "";
    private SceneObject? _houseObj;
    private Routine? _zooming;

    public override void Prepare()
    {
        base.Prepare();
        ShowLayers(false);
        AnimateBackground(false);
        _gatesSkeleton!.Play(GATES_LOCKED, loop: true);
        // Stopped before the scale is set, or a zoom still running would overwrite it in the next
        // frame.
        _zooming?.Stop();
        SetZoom(_zoomParams.Zoom0Value);
    }

    public override void Show()
    {
        base.Show();
        ShowLayers(true);
        LoadingScreen.Instance.ShowImmediately();
        LoadingScreenFader.Instance.EnableFader(true);
        LoadingScreenFader.Instance.Unfade(_zoomParams.Zoom2Duration);
    }

    public override void HideProgress(Action callback)
    {
        base.HideProgress(callback);
        AnimateBackground(true);
        // After comics the unlock and opening clips are skipped, so nothing would show the start
        // button; the press is made here, and the zoom starts straight from Zoom1Value.
        if (LoadingScreen.Instance.IsAfterComics)
        {
            _gatesSkeleton!.Play(GATES_OPENED, loop: true);
            OnStartButtonPressed();
            return;
        }
        AudioManager.GetInstance()?.PlayTitle();
        AudioManager.GetInstance()?.PlaySound(DramaturgGates.OpeningSound);
        // Gates without their animation don't keep the player out.
        if (_gatesSkeleton!.Play(GATES_UNLOCK, loop: false) is null)
            ShowStartButton(true);
        Zoom(_zoomParams.Zoom0To1Lerp, _zoomParams.Zoom1Duration, null);
    }

    protected override void ConfigurateWith(string content, TokenLoadingScreenVisual visualToken)
    {
        base.ConfigurateWith(content, visualToken);
        // The init content has a fixed house. Otherwise the token's House wins, then the
        // location's questline without its folder, and last the content name itself.
        string house = content == InitContent ? INIT_HOUSE
            : visualToken.House ?? JConfigContentMap.GetQuestlineForLocation(content)?.Replace(ObjectScene.QuestlineFolder, "") ?? content;
        // Repeated calls for the same house keep its picture. If none is alive, the set-up runs
        // again, so a later call can succeed where an earlier one found no connection.
        if (house == _houseName && _houseObj.IsAlive())
            return;
        _houseName = house;
        SetUpHouse();
        SetUpPostbox();
    }

    protected override void OnStartButtonPressed()
    {
        base.OnStartButtonPressed();
        LoadingScreenFader.Instance.Fade(_zoomParams.Zoom2Duration);
        Zoom(_zoomParams.Zoom1To2Lerp, _zoomParams.Zoom2Duration, () =>
        {
            ShowLayers(false);
            OnProgressHided();
        });
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The gates' own skeleton is left out, so that it can play while AnimateBackground holds
        // the others still.
        _environmentSkeletons = [.. Owner.GetAllInChildren<Skeleton>(inactive: true).Where(skeleton => skeleton != _gatesSkeleton)];
        // Particles inside a progress bar are left out: they have to run during the loading, when
        // the background is frozen.
        _environmentParticles = [.. Owner.GetAllInChildren<Particles>(inactive: true)
            .Where(static particles => particles.Owner.GetInParents<ProgressBarController>() is null)];
        _gatesSkeleton!.Completed += OnGatesAnimationComplete;
        Screen.Changed += _layoutParams.SetupLayoutsByAspectRatio;
        _layoutParams.SetupLayoutsByAspectRatio();
    }

    protected override void OnDestroyed() => Screen.Changed -= _layoutParams.SetupLayoutsByAspectRatio;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!_needAnimateClouds)
            return;
        foreach (var cloud in _clouds)
        {
            // A cloud crosses its parent's width plus its own scaled width, then comes back on the
            // right. With a parent of 1000 and a cloud of 200 at scale 1, room is 1200, so at -601
            // it jumps to 599.
            float room = cloud.Parent!.Area!.Size.X + cloud.Area!.Size.X * cloud.LocalScale.X;
            float x = cloud.LocalPosition.X - CloudSpeed * Time.RealDelta;
            cloud.LocalPosition = cloud.LocalPosition with { X = x < -room / 2 ? x + room : x };
        }
    }

    private static void FadeIn(SceneObject picture)
    {
        if (picture.Get<Graphic>() is not { } image)
            return;
        image.Alpha = 0;
        Tween.Alpha(image, to: 1, PictureFadeSeconds).InRealTime();
    }

    private void OnGatesAnimationComplete(Skeleton gates, Playback playback)
    {
        // Each finished clip starts the next, and the start button waits for the opening one. The
        // looping idles have no case here, so their completions change nothing.
        switch (playback.Clip.Name)
        {
            case GATES_UNLOCK:
                gates.Play(GATES_OPEN, loop: false);
                break;
            case GATES_OPEN:
                gates.Play(GATES_OPENED, loop: true);
                ShowStartButton(true);
                EngineLog.Info("The gates are open");
                break;
        }
    }

    private void ShowLayers(bool isOn) => _backLayer!.Active = _frontLayer!.Active = isOn;

    private void AnimateBackground(bool isOn)
    {
        foreach (var skeleton in _environmentSkeletons)
            skeleton.TimeScale = isOn ? 1 : 0;
        foreach (var particles in _environmentParticles)
            particles.SimulationSpeed = isOn ? 1 : 0;
        _needAnimateClouds = isOn;
    }

    private void SetZoom(float k)
    {
        _backLayer!.LocalScale = _zoomParams.CalculateBackScale(k);
        _frontLayer!.LocalScale = _zoomParams.CalculateFrontScale(k);
    }

    /// <summary>
    /// Only one zoom runs at a time. The last step is cut to 1, so the end scale is exact: with
    /// 0.75 seconds and frames of 0.3, part goes 0.4, 0.8, 1. whenDone follows a frame later, and
    /// not at all if the zoom is stopped before.
    /// </summary>
    private void Zoom(Func<float, float> path, float seconds, Action? whenDone)
    {
        _zooming?.Stop();
        _zooming = StartRoutine(Run());

        IEnumerator<Wait> Run()
        {
            float part = 0;
            while (part < 1)
            {
                part = Math.Min(part + Time.RealDelta / seconds, 1);
                SetZoom(path(part));
                yield return Wait.NextFrame;
            }
            whenDone?.Invoke();
        }
    }

    /// <summary>One that did not come with the game is fetched, if that can be done now.</summary>
    private void SetUpHouse()
    {
        _houseHolder!.DestroyChildren();
        _houseObj = null;
        if (Assets.Get<SceneObject>(HOUSES_RES_PATH + _houseName) is { } house)
        {
            ShowHouse(house);
            return;
        }
        var load = LoadGameBundleCommand.Get(HOUSES_BUNDLE_PATH + _houseName, BundleType.Objects);
        if (!ConnectionFacade.IsConnected && !load.IsPreloaded)
            return;
        load.AllowSearchInResourcesFolder = true;
        // The wanted house can change before the bundle arrives. If A was asked for and then B,
        // the handler for A sees another _houseName and shows nothing.
        string wanted = _houseName;
        load.AddCompleteHandler(_ =>
        {
            if (wanted == _houseName && !_houseObj.IsAlive() && !IsDestroyed
                && load.Bundle.Alive()?.Get<SceneObject>(Path.GetFileName(wanted)) is { } loaded)
                ShowHouse(loaded);
        });
        load.Execute();
    }

    private void ShowHouse(SceneObject template)
    {
        _houseObj = template.Copy(_houseHolder);
        FadeIn(_houseObj);
    }

    private void SetUpPostbox()
    {
        _postboxHolder!.DestroyChildren();
        // A house without a postbox of its own gets the nameless one; if that is missing too, the
        // holder stays empty.
        if ((Assets.Get<SceneObject>(POSTBOXES_PATH + _houseName) ?? Assets.Get<SceneObject>(POSTBOXES_PATH + POSTBOX_NONAME)) is { } postbox)
            FadeIn(postbox.Copy(_postboxHolder));
    }
}
