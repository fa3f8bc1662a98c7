using System.Globalization;
using Kernova.Social;
using UserData = Kernova.Social.UserData;

namespace UI;

/// <summary>Letters of one kind: who has written, how many, and what the player can do.</summary>
public sealed class InboxMessageItem : Component
{
    private const string FirstFriend = "name_1";
    private const string SecondFriend = "name_2";
    private const string OtherFriendsCount = "other_count";

    [Authored] private string _zeroFriendsMessageKey = "";
    [Authored] private string _oneFriendMessageKey = "";
    [Authored] private string _twoFriendsMessageKey = "";
    [Authored] private string _threeAndMoreFriendMessageKey = "";
    [Authored] private string _userCountPrefix = "+";
    [Authored] private Text _messageText;
    [Authored] private Text? _userCountText;
    [Authored] private Text? _livesCountText;
    [Authored] private Button _applyButton;
    [Authored] private SceneObject _hasMessagesContainer;
    [Authored] private SceneObject _noMessagesContainer;
    [Authored] private List<FriendPicture> _avatars = [];

    private Action? _onApplyClick;

    /// <summary>In place of what it did before.</summary>
    public void Init(Action onApplyClick) => _onApplyClick = onApplyClick;

    public void UpdateMessageList(List<RequestData> requests)
    {
        int count = requests.Count;
        List<UserData?> senders = [.. requests.Select(static request => request.FromUser).Distinct()];
        bool isOverflow = senders.Count > _avatars.Count;
        int shown = isOverflow ? _avatars.Count - 1 : senders.Count;
        for (int i = 0; i < _avatars.Count; i++)
        {
            _avatars[i].Owner.Active = i < shown;
            if (i < shown)
                _avatars[i].Show(senders[i]?.PictureUrl);
        }
        _messageText.Value = GetText(requests);
        if (_userCountText.Alive() is { } others)
        {
            others.Owner.Active = isOverflow;
            others.Value = isOverflow ? _userCountPrefix + (senders.Count - shown).ToString(CultureInfo.InvariantCulture) : "";
        }
        if (_livesCountText.Alive() is { } lives)
        {
            lives.Owner.Active = count > 0;
            lives.Value = $"x{count}";
        }
        _applyButton.Interactable = count > 0;
        _hasMessagesContainer.Active = count > 0;
        _noMessagesContainer.Active = count == 0;
    }

    protected override void OnCreated() => _applyButton.Click.Add(() => _onApplyClick?.Invoke());

    private string GetText(List<RequestData> requests)
    {
        string key = requests.Count switch
        {
            0 => _zeroFriendsMessageKey,
            1 => _oneFriendMessageKey,
            2 => _twoFriendsMessageKey,
            _ => _threeAndMoreFriendMessageKey,
        };
        return Localization.String(
            key,
            FirstFriend, requests.ElementAtOrDefault(0)?.FromUser?.Name ?? "",
            SecondFriend, requests.ElementAtOrDefault(1)?.FromUser?.Name ?? "",
            OtherFriendsCount, (requests.Count - 1).ToString(CultureInfo.InvariantCulture));
    }
}
