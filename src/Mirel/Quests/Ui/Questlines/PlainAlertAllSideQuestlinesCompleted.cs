using UI.Setup.Questline;

namespace Mirel.Quests.Ui;

/// <summary>Everybody beside the great story has been helped, and somebody took a picture of it.</summary>
public sealed class PlainAlertAllSideQuestlinesCompleted : PlainAlert<AllSideQueslinesCompleted>
{
    [Authored] private Text _subTitle;
    [Authored] private Image _photo;

    public override void InitWith(AllSideQueslinesCompleted? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        _subTitle.Value = setup.WindowSubTitle;
        ImageLoader.Instance.SetSpriteToImage(_photo, setup.Icon);
        InitMessage(setup.WindowTitle, setup.WindowText, setup.AcceptButtonTitle, _ => setup.OnAccept?.Invoke());
    }
}
