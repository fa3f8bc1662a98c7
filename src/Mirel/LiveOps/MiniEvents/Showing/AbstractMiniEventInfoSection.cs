using UI.Setup.Info;

namespace UI;

/// <summary>Tells of a mini-event. While it runs, the page stands aside and shows what there is to win; afterwards a picture is enough.</summary>
public abstract class AbstractMiniEventInfoSection<TSetup> : WindowSection<TSetup> where TSetup : AbstractMiniEventInfo
{
    [Authored] private Text _description;
    [Authored] private Image _evtBackground;
    [Authored] private UITimerPanel _timerPanel;
    [Authored] private UIButtonHolder _okButton;
    [Authored] private Area _page;

    /// <summary>Where the page stands once the event is over.</summary>
    [Authored] private Area _endPage;

    /// <summary>What there is to win.</summary>
    [Authored] private SceneObject _details;

    private TSetup? _setup;

    public override bool IsAvailable => _setup is not { IsOutdated: true };

    /// <summary>In Unix seconds.</summary>
    protected abstract int? EndTime { get; }

    public override void InitWith(TSetup? setup)
    {
        _setup = setup;
        if (setup?.TokenWindow is not { } token)
        {
            base.InitWith(setup);
            return;
        }
        var sound = GetSound(token.Type);
        ShowHideSoundEnabled = sound == SoundEnum.NoSound;
        base.InitWith(setup);
        SetHeaderText(setup.WindowTitle);
        bool isRunning = setup.IsAboutRunningEvent;
        _description.Value = Localization.String(token.Description ?? "");
        _details.Active = isRunning;
        _evtBackground.Owner.Active = !isRunning;
        if (isRunning)
            ShowDetails();
        else
            StandInTheMiddle(token);
        _timerPanel.Owner.Active = isRunning && EndTime is not null;
        if (_timerPanel.Owner.Active)
            CountdownTimer.Init(_timerPanel, EndTime!.Value, warningTimeInHours: 0, StringFormatter.TimeFormat.Default);
        _okButton.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("minievents.ok"));
        AudioManager.PlaySound(sound);
    }

    /// <summary>The event has ended under the player's eyes: the next window tells how.</summary>
    protected override void OnFrame()
    {
        if (!IsAvailable)
            CloseWindowAnimated();
    }

    protected abstract SoundEnum GetSound(TokenMiniEventWindow.WindowType type);

    protected abstract void ShowDetails();

    private void StandInTheMiddle(TokenMiniEventWindow token)
    {
        (_page.Anchors, _page.Pivot, _page.AnchoredPosition, _page.SizeDelta) = (_endPage.Anchors, _endPage.Pivot, _endPage.AnchoredPosition, _endPage.SizeDelta);
        // No time stands beside the text any more.
        _description.Align = TextAlign.Center;
        var text = _description.Owner.Area!;
        text.Size = text.Size with { X = _endPage.Size.X - 2 * text.AnchoredPosition.X };
        ImageLoader.Instance.SetSpriteToImageIfPresent(_evtBackground, token.Background);
    }
}
