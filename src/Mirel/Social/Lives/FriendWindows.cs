using Kernova.Social;
using UI.Setup;
using UI.Setup.Match3;
using Viral;

namespace UI;

/// <summary>Friends to choose from, and a button that does something with them. Without a login it offers that instead.</summary>
public abstract class FriendsSection<TSetup> : WindowSection<TSetup> where TSetup : AbstractWindow
{
    [Authored] private FriendList _friendList;
    [Authored] private UIButtonHolder _actionButton;
    [Authored] private UIButtonHolder _inviteButton;

    /// <summary>Stand there when the list is empty.</summary>
    [Authored] private Text _nobodyTitle;
    [Authored] private Text _nobodyText;

    private List<FriendData> _selectedFriends = [];

    public override bool IsReusable => true;

    protected abstract string ActionKey { get; }

    protected void ShowFriends(string title, List<FriendData> friends)
    {
        SetHeaderText(title);
        _actionButton.GetOrInstantiate()?.InitWith(Act, Localization.String(ActionKey));
        _inviteButton.GetOrInstantiate()?.InitWith(Invite, Localization.String("match3.lives.invite"));
        _friendList.Init(friends, OnChangeSelection);
        UpdateState();
    }

    protected void UpdateFriends(List<FriendData> friends)
    {
        _friendList.SetFriends(friends);
        ExplainEmptyList();
    }

    protected abstract void Act(List<FriendData> friends);

    private void Act()
    {
        if (_selectedFriends.Count > 0)
            Act([.. _selectedFriends]);
    }

    private void Invite() => new TryLoginAndGetUserInfoCommand(SocialType.FB).ExecuteThen(_ =>
    {
        if (!IsDestroyed)
            UpdateState();
    });

    private void UpdateState()
    {
        ViralModel.Instance.OpenSession(SocialType.FB);
        bool isLoggedIn = SocialFacade.IsSessionOpened(SocialType.FB);
        _inviteButton.SetActive(!isLoggedIn);
        _actionButton.SetActive(isLoggedIn);
        ExplainEmptyList();
        OnChangeSelection(_selectedFriends);
    }

    /// <summary>Without a connection nobody knows yet who plays.</summary>
    private void ExplainEmptyList()
    {
        var (title, text) = !SocialFacade.IsSessionOpened(SocialType.FB) ? ("match3.lives.nobody", "match3.lives.nobody.text")
            : ViralModel.Instance.HasFriends ? ("match3.lives.everybody", "match3.lives.everybody.text")
            : ("match3.lives.nobody", "match3.lives.nobody.online");
        (_nobodyTitle.Value, _nobodyText.Value) = (Localization.String(title), Localization.String(text));
    }

    private void OnChangeSelection(List<FriendData> selected)
    {
        _selectedFriends = selected;
        _actionButton.GetOrInstantiate()?.Interactable = selected.Count > 0;
    }
}

public sealed class SectionLivesAskFriendsList : FriendsSection<LivesAskFriendsList>
{
    protected override string ActionKey => "match3.lives.ask.button";

    public override void InitWith(LivesAskFriendsList? setup)
    {
        base.InitWith(setup);
        if (setup is not null)
            ShowFriends(setup.WindowTitle, setup.FriendsList);
    }

    protected override void Act(List<FriendData> friends) => ViralModel.Instance.AskLives(friends);

    protected override void OnEnabled() => ViralModel.Instance.OnUpdateFriendsToAsk += UpdateFriends;

    protected override void OnDisabled() => ViralModel.Instance.OnUpdateFriendsToAsk -= UpdateFriends;
}

public sealed class SectionLivesSendFriendsList : FriendsSection<LivesSendFriendsList>
{
    protected override string ActionKey => "match3.lives.send.button";

    public override void InitWith(LivesSendFriendsList? setup)
    {
        base.InitWith(setup);
        if (setup is not null)
            ShowFriends(setup.WindowTitle, setup.FriendsList);
    }

    protected override void Act(List<FriendData> friends) => ViralModel.Instance.SendLives(friends);

    protected override void OnEnabled() => ViralModel.Instance.OnUpdateFriendsToSend += UpdateFriends;

    protected override void OnDisabled() => ViralModel.Instance.OnUpdateFriendsToSend -= UpdateFriends;
}
