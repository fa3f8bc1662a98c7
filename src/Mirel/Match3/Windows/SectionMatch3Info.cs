using UI.Setup.Match3;

namespace Match3.Windows;

/// <summary>Tells what levels are good for, until the player knows.</summary>
public sealed class SectionMatch3Info : WindowSection<Info>
{
    [Authored] private Text _text;
    [Authored] private UIButtonHolder _okButton;
    [Authored] private Toggle _dontShowAgain;

    private Action? _onAccept;

    public override bool IsSelfAttachable => true;

    public override void InitWith(Info? setup)
    {
        base.InitWith(setup);
        _onAccept = setup?.OnAccept;
        SetHeaderText(setup?.WindowTitle ?? "");
        bool isNotEnoughStars = setup is { IsNotEnoughStars: true };
        _text.Value = Localization.String(isNotEnoughStars ? "match3.info.not_enough_stars.text" : "match3.info.text");
        _okButton.GetOrInstantiate()?.InitWith(Accept, Localization.String(isNotEnoughStars ? "match3.info.get_stars.button" : "mobile.ok"));
        // What levels are good for is told once anyway.
        _dontShowAgain.Owner.Active = isNotEnoughStars;
        _dontShowAgain.IsOn = SaveFacade.UserInfo.HideCoreLoopHint;
    }

    public override void Destroy()
    {
        if (!IsDestroyed)
            SaveFacade.UserInfo.HideCoreLoopHint = _dontShowAgain.IsOn;
        base.Destroy();
    }

    private void Accept()
    {
        var onAccept = _onAccept;
        _onAccept = null;
        Close();
        onAccept?.Invoke();
    }
}
