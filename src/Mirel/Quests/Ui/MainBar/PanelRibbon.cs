namespace Mirel.Quests.Ui;

/// <summary>A word on a coloured ribbon: what a questline calls itself, or its state.</summary>
public sealed class PanelRibbon : Component
{
    [Authored] private Image? _ribbonImage;
    [Authored] private Text? _ribbonText;

    /// <summary>Without one that is active it hides.</summary>
    public void SetRibbon(TokenQuestLineRibbon? ribbon)
    {
        if (ribbon is not { Active: true })
            Hide();
        else
            SetRibbon(new PanelRibbonSettings { Color = ribbon.RibbonColor, OutlineColor = ribbon.OutLineColor, LocalizationKey = ribbon.Title ?? "" });
    }

    public void SetRibbon(PanelRibbonSettings state)
    {
        if (_ribbonText.Alive() is { } label)
            (label.Value, label.OutlineColor) = (Localization.String(state.LocalizationKey), state.OutlineColor);
        if (_ribbonImage.Alive() is not { } image)
            return;
        if (state.Sprite is not null)
            image.OverrideSprite = state.Sprite;
        (image.Color, image.Owner.Active) = (state.Color, state.Show);
    }

    public void Hide() => _ribbonImage.Alive()?.Owner.Active = false;
}

/// <summary>The look of a ribbon.</summary>
public sealed class PanelRibbonSettings
{
    /// <summary>Null for the ribbon's own picture.</summary>
    public Sprite? Sprite;

    public Color Color = Color.White;
    public Color OutlineColor;
    public string LocalizationKey = "";
    public bool Show = true;
}

/// <summary>How the state of a questline looks in the list of all.</summary>
public sealed class StateRibbonSettings : DataAsset
{
    /// <summary>Available, and the player has not looked at it.</summary>
    public PanelRibbonSettings NewState = new();

    public PanelRibbonSettings ActiveState = new();
    public PanelRibbonSettings AvailableState = new();
    public PanelRibbonSettings CompletedState = new();
    public PanelRibbonSettings ExpiredState = new();
    public PanelRibbonSettings LockedState = new();

    public PanelRibbonSettings GetFor(GlobalQuestLine questLine) => questLine.IsNew ? NewState : questLine.CurrentState switch
    {
        QuestLineStateEnum.Active => ActiveState,
        QuestLineStateEnum.Available => AvailableState,
        QuestLineStateEnum.Complete => CompletedState,
        QuestLineStateEnum.Expired => ExpiredState,
        _ => LockedState,
    };
}
