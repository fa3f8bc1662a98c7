namespace Mirel.Travel;

/// <summary>
/// Covers the game while it starts and while a place loads. A curtain, which is plain or shows a <see cref="LoadingScreenVisual"/>,
/// comes and goes; the <see cref="LoadingScreenFader"/> lies over the visual and hides how it changes.
/// </summary>
[LogSegment(LogSegment.ui)]
public sealed class LoadingScreen : MBSingleton<LoadingScreen>
{
    private const string INIT_SCREEN = "init";

    /// <summary>The sheet that all gates need.</summary>
    private const string Pictures = "gates";

    /// <summary>The sheets that have what only loading screens show. Behind most gates stands a house with a sheet of its own.</summary>
    private static readonly string[] AllPictures = [Pictures, "gates-glass", "gates-mill", "gates-theatre"];

    private const string DRAMATURG_HOUSE = "ml_1_08_dramatist";
    private const float SplashSeconds = 0.7f;

    [Authored] private SceneObject? _gatesTemplate;
    [Authored] private SceneObject? _gatesForDramaturgTemplate;
    [Authored] private UILoadingScreenVisualHolder? _visualHolder;
    [Authored] private CanvasGroupAlphaAnimator? _alphaAnimator;

    private SceneObject? _splash;
    private AssetPackage? _splashPictures;
    private string _loadingContentName = "";
    private bool _isComicsMode;
    private float _progress;

    /// <summary>The player comes from the comics and wants to go on with the story: nothing asks to be pressed before the place.</summary>
    public bool IsAfterComics { get; private set; }

    public int ProgressPercents => (int)MathF.Ceiling(Math.Clamp(_progress, 0, 1) * 100);

    [AlwaysAlive]
    public LoadingScreenVisual? Visual => _visualHolder.Alive()?.GetOrInstantiate();

    /// <summary>The place that the player goes to has loading pictures of its own.</summary>
    public bool NeedDramaturgGates => SaveFacade.UserInfo.CurrentHouseName?.Contains(DRAMATURG_HOUSE, StringComparison.Ordinal) == true
        || (_loadingContentName.Length > 0 && JConfigContentMap.GetQuestlineForLocation(_loadingContentName) == ObjectScene.QuestlineFolder + DRAMATURG_HOUSE);

    [AlwaysAlive]
    private CanvasGroupAlphaAnimator Curtain => _alphaAnimator!;

    private static LoadingScreenFader Fader => LoadingScreenFader.Instance;

    /// <summary>In comics mode the curtain opens at once.</summary>
    public static void SetComicsMode(bool isOn)
    {
        if (HasInstance())
            (Instance._isComicsMode, Instance.IsAfterComics) = (isOn, !isOn);
    }

    /// <summary>The picture with which the program has opened its window; it goes when there is something better to show.</summary>
    /// <param name="pictures">Only the splash needs them.</param>
    public void TakeOver(SceneObject splash, AssetPackage pictures)
    {
        (_splash, _splashPictures) = (splash, pictures);
        splash.SetParent(Curtain.Owner);
    }

    public void Initialize()
    {
        EnableInteraction(false);
        ProcessVisualCustomization();
        ShowHolder(true);
        Visual!.Prepare();
        Visual.UpdateLoadingContent(SaveFacade.UserInfo.CurrentHouseName is { Length: > 0 } house ? house : INIT_SCREEN);
        Visual.SetProgress(_progress);
        Visual.Show();
        Fader.EnableFader(false);
        DissolveSplash();
    }

    /// <param name="percent">Of the whole, 0 to 100. The start counts a little beyond that.</param>
    public void UpdateProgress(float percent) => SetProgress(percent / 100);

    public void SetProgress(float fraction)
    {
        if (Math.Min((int)(fraction * 100), 100) == ProgressPercents)
            return;
        _progress = fraction;
        if (_visualHolder.Alive()?.ElementObj.Alive() is not null)
            Visual!.SetProgress(fraction);
    }

    /// <param name="onScreenFaded">The player no longer sees the game.</param>
    public void StartLoading(Action? onScreenFaded, string location)
    {
        Assets.BuiltIn.LoadPicturesAhead(Pictures);
        SaveFacade.UserInfo.CurrentHouseName = _loadingContentName = location;
        if (Curtain.IsVisibleOrBecomingVisible)
        {
            UpdateVisualContent();
            Curtain.AddShowedCallback(onScreenFaded);
            return;
        }
        ProcessVisualCustomization();
        if (Visual!.IsShowed)
            onScreenFaded?.Invoke();
        else
            TurnOn(onScreenFaded);
        UpdateVisualContent();
    }

    /// <summary>Once the content of the place is there, the screen may have more to show of it.</summary>
    public void UpdateVisualContent() => Visual!.UpdateLoadingContent(_loadingContentName);

    /// <param name="screenUnfadeCallback">The player sees the game again.</param>
    public void FinishLoading(Action? screenUnfadeCallback) => Visual!.HideProgress(() => HideWithFading(() =>
    {
        TurnOff();
        (_loadingContentName, IsAfterComics) = ("", false);
        screenUnfadeCallback?.Invoke();
    }));

    /// <summary>Opens at once, for starts that show no place.</summary>
    public void TurnOff()
    {
        EndSplash();
        EnableInteraction(true);
        Fader.EnableFader(false);
        ShowHolder(false);
        Assets.BuiltIn.FreePictures(AllPictures);
    }

    public void CancelCallbacks() => Curtain.CancelCallbacks();

    public void ShowWithFading(Action? onShowed)
    {
        Fader.EnableFader(true);
        Fader.FadeImmediately();
        Curtain.Show(onShowed);
    }

    public void HideWithFading(Action? onHided)
    {
        Fader.FadeImmediately();
        if (_isComicsMode)
            onHided?.Invoke();
        else
            Curtain.Hide(onHided);
    }

    public void ShowImmediately() => Curtain.ShowImmediately();

    private static void EnableInteraction(bool isOn)
    {
        if (InterfaceController.HasInstance())
            InterfaceController.Instance.IsInterfaceRaycastsEnabled = isOn;
    }

    /// <summary>Takes the other visual where this way needs it.</summary>
    private void ProcessVisualCustomization()
    {
        bool isDramaturg = Visual is LoadingScreenVisualDramaturg;
        if (NeedDramaturgGates != isDramaturg)
            _visualHolder!.Replace(isDramaturg ? _gatesTemplate! : _gatesForDramaturgTemplate!);
    }

    private void TurnOn(Action? onScreenFaded)
    {
        EnableInteraction(false);
        ShowHolder(true);
        Visual!.Prepare();
        if (NeedDramaturgGates && CollectionSceneController.HasActiveScene)
        {
            Visual.Show();
            onScreenFaded?.Invoke();
            return;
        }
        ShowWithFading(() =>
        {
            Visual!.Show();
            // A scene may have darkened the place that the player leaves.
            ScreenFader.Hide();
            onScreenFaded?.Invoke();
        });
    }

    /// <summary>Into the visual that lies below it.</summary>
    private void DissolveSplash()
    {
        if (_splash.Alive() is { } splash)
            Tween.Alpha(splash.Add<CanvasGroup>(), to: 0, SplashSeconds).InRealTime().Then(EndSplash);
    }

    private void EndSplash()
    {
        _splash.Alive()?.Destroy();
        _splashPictures.Alive()?.Close(withAssets: true);
        _splashPictures = null;
    }

    private void ShowHolder(bool isOn) => _visualHolder!.Owner.Active = isOn;
}

/// <summary>The place of the visual on the loading screen.</summary>
public sealed class UILoadingScreenVisualHolder : UIPrefabHolder<LoadingScreenVisual>
{
    public void Replace(SceneObject template)
    {
        ElementObj.Alive()?.Destroy();
        Prefab = template;
    }
}
