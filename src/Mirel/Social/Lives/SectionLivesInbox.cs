using UI.Drop;
using UI.Setup.Match3;
using Viral;

namespace UI;

/// <summary>Lives that friends have sent, and friends who ask for one.</summary>
public sealed class SectionLivesInbox : WindowSection<LivesInbox>
{
    private const float CounterShowTime = 2;

    [Authored] private InboxMessageItem _askedLives;
    [Authored] private InboxMessageItem _sendedLives;

    /// <summary>Copies of it fly to the counter.</summary>
    [Authored] private SceneObject _life;

    [AlwaysAlive]
    private SceneObject? _lifeFlyImage;
    private bool _isFollowing;

    public override void InitWith(LivesInbox? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        SetHeaderText(setup.WindowTitle);
        _askedLives.Init(ViralModel.Instance.SendLivesByAsks);
        _sendedLives.Init(TakeLives);
        _askedLives.UpdateMessageList(setup.AskMessages);
        _sendedLives.UpdateMessageList(setup.SendMessages);
        Follow(setup.IsUpdateEnabled);
    }

    protected override void OnDestroyed() => Follow(false);

    private void Follow(bool isFollowing)
    {
        if (_isFollowing == isFollowing)
            return;
        _isFollowing = isFollowing;
        var model = ViralModel.Instance;
        if (isFollowing)
        {
            model.OnUpdateAskMessages += _askedLives.UpdateMessageList;
            model.OnUpdateSendMessages += _sendedLives.UpdateMessageList;
        }
        else
        {
            model.OnUpdateAskMessages -= _askedLives.UpdateMessageList;
            model.OnUpdateSendMessages -= _sendedLives.UpdateMessageList;
        }
    }

    /// <summary>One flies for all that the player has room for.</summary>
    private void TakeLives()
    {
        if (PortfolioManager.Instance.LivesAmount >= ConfigMatch3.Instance.Lives.MaxCount)
        {
            UILivesPanelController.ShowPanelForDrop(CounterShowTime);
            UILivesPanelController.Instance.BounceImpulse();
            return;
        }
        if (_lifeFlyImage is not null)
            return;
        var flying = _life.Copy(_life.Parent);
        flying.Active = true;
        _lifeFlyImage = flying;
        DropHelper.DropFlyingLives(flying, () =>
        {
            ViralModel.Instance.CollectSendedLives();
            flying.Alive()?.Destroy();
            _lifeFlyImage = null;
        }, scale: 1);
    }
}
