using Kernova.Social;

namespace UI;

/// <summary>Friends to choose from, two in a row.</summary>
public sealed class FriendList : Component, IListSource
{
    [Authored] private SceneObject _noFriendsBlock;
    [Authored] private Toggle _selectAllFriendsToggle;

    /// <summary>How many are chosen, of how many.</summary>
    [Authored] private Text? _countText;
    [Authored] private ListView _scroller;
    [Authored] private FriendItemPair _row;
    [Authored] private float _cellSize = 100;

    private readonly List<FriendData> _selectedFriends = [];
    private List<FriendData> _friendsData = [];
    private Action<List<FriendData>>? _onChangeSelection;

    /// <param name="onChangeSelection">Gets all who are chosen, after each change.</param>
    public void Init(List<FriendData> friends, Action<List<FriendData>> onChangeSelection)
    {
        _onChangeSelection = onChangeSelection;
        Take(friends);
        Reload(position: 0);
    }

    /// <summary>Whoever is not there any more is not chosen either.</summary>
    public void SetFriends(List<FriendData> friends)
    {
        Take(friends);
        Tell();
        Reload(_scroller.ScrollPosition);
    }

    public int GetNumberOfCells(ListView list) => (_friendsData.Count + 1) / 2;

    public float GetCellViewSize(ListView list, int dataIndex) => _cellSize;

    public ListCell GetCellView(ListView list, int dataIndex, int cellIndex)
    {
        var row = list.TakeCell(_row);
        row.Show(_friendsData[2 * dataIndex], _friendsData.ElementAtOrDefault(2 * dataIndex + 1), _selectedFriends.Contains, OnFriendClick);
        return row;
    }

    protected override void OnCreated()
    {
        _scroller.Source = this;
        _selectAllFriendsToggle.Changed.Add(OnSelectAll);
    }

    private void Take(List<FriendData> friends)
    {
        _friendsData = friends;
        _selectedFriends.RemoveAll(friend => !friends.Contains(friend));
        _selectAllFriendsToggle.Interactable = friends.Count > 0;
    }

    /// <summary>The box also goes off when one of all is taken out; the others stay chosen then.</summary>
    private void OnSelectAll(bool isOn)
    {
        if (isOn == AreAllSelected())
            return;
        _selectedFriends.Clear();
        if (isOn)
            _selectedFriends.AddRange(_friendsData);
        Tell();
        Reload(_scroller.ScrollPosition);
    }

    private void OnFriendClick(bool isSelected, FriendData friend)
    {
        _selectedFriends.Remove(friend);
        if (isSelected)
            _selectedFriends.Add(friend);
        ShowSelection();
        Tell();
    }

    private bool AreAllSelected() => _selectedFriends.Count > 0 && _selectedFriends.Count == _friendsData.Count;

    private void Reload(float position)
    {
        _scroller.Reload(position);
        _noFriendsBlock.Active = _friendsData.Count == 0;
        ShowSelection();
    }

    private void ShowSelection()
    {
        _selectAllFriendsToggle.IsOn = AreAllSelected();
        _countText.Alive()?.Value = $"{_selectedFriends.Count}/{_friendsData.Count}";
    }

    private void Tell() => _onChangeSelection?.Invoke(_selectedFriends);
}

/// <summary>A row of the list.</summary>
public sealed class FriendItemPair : ListCell
{
    [Authored] private FriendItem _firstItem;
    [Authored] private FriendItem _secondItem;

    public void Show(FriendData first, FriendData? second, Func<FriendData, bool> isSelected, Action<bool, FriendData> onClick)
    {
        _firstItem.Show(first, isSelected(first), onClick);
        if (second is null)
            _secondItem.Hide();
        else
            _secondItem.Show(second, isSelected(second), onClick);
    }
}

/// <summary>One friend, who can be chosen.</summary>
public sealed class FriendItem : Component
{
    [Authored] private FriendPicture _picture;
    [Authored] private Text _friendName;
    [Authored] private Toggle _toggle;

    private Action<bool, FriendData>? _onClick;
    private FriendData? _friendData;

    /// <summary>What was shown or told last: showing it again is no click.</summary>
    private bool _isSelected;

    public void Show(FriendData friend, bool isSelected, Action<bool, FriendData> onClick)
    {
        (_onClick, _friendData, _isSelected) = (onClick, friend, isSelected);
        _friendName.Value = friend.Name ?? "";
        _toggle.IsOn = isSelected;
        Owner.Active = true;
        _picture.Show(friend.PictureUrl);
    }

    public void Hide() => Owner.Active = false;

    protected override void OnCreated() => _toggle.Changed.Add(OnChanged);

    private void OnChanged(bool isOn)
    {
        if (isOn == _isSelected || _friendData is null)
            return;
        _isSelected = isOn;
        _onClick?.Invoke(isOn, _friendData);
    }
}
