using UI.Setup.Migration;

namespace UI;

/// <summary>A picture, a few words and one button.</summary>
public sealed class SectionMigration : WindowSection<AbstractMigrationInfo>
{
    [Authored] private Image _icon;
    [Authored] private Text _descriptionText;
    [Authored] private Button _acceptButton;
    [Authored] private Text _acceptButtonText;
    [Authored] private SceneObject _crystalIcon;

    private AbstractMigrationInfo? _setup;
    private Action? _onAccept;

    public override void InitWith(AbstractMigrationInfo? setup)
    {
        (_setup, _onAccept) = (setup, setup?.OnAccept);
        base.InitWith(setup);
    }

    /// <summary>However the player closes it.</summary>
    public override void Close()
    {
        base.Close();
        Once.Tell(ref _onAccept);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        AudioManager.PlaySound(SoundEnum.LevelUp);
    }

    protected override void OnStart()
    {
        base.OnStart();
        _acceptButton.Click.Add(CloseWindowAnimated);
    }

    protected override void SetVariables() => ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, _setup?.Icon);

    protected override void SetText()
    {
        SetHeaderText(_setup?.WindowTitle ?? "");
        _descriptionText.Value = _setup?.WindowText ?? "";
        base.SetText();
    }

    protected override void SetButtons()
    {
        _acceptButtonText.Value = _setup?.AcceptButtonTitle ?? "";
        _crystalIcon.Active = _setup is { CrystalIconEnabled: true };
    }
}
