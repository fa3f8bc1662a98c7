/*
 * Shows a block for each hat number on the board, with buttons for the things it could let go and
 * a weight row for each one chosen. HatAddedOnBoardHandler and HatRemovedFromBoardHandler count
 * the hats: the first of a number opens its block, the last closes it, and the weights wait in
 * _remembered meanwhile. Changed weights go out through OnHatParamsChanged, while
 * OnHatDropsChanged tells that rows have come or gone. Drops are counted from 0 in here, but
 * HatDrop values in events are one higher.
 */
using HatDrop = Match3.HatParams.Drop;

namespace LevelEditor;

/// <summary>What the hats on the board let go: a block for each hat's number, in it a row for each thing with its weight.</summary>
public sealed class HatsSpawnSettingsView : Component
{
    /// <summary>In the order of <see cref="HatDrop"/>, from gems on.</summary>
    [Authored] private List<Sprite> _dropIcons;
    [Authored] private List<SceneObject> _blocks;
    [Authored] private List<SceneObject> _selectRows;
    [Authored] private HatsDropSelectButtonView _selectButton;
    [Authored] private HatsDropSettingsView _row;

    /// <summary>
    /// Made when a block opens and removed when it closes. While a drop has its row, its button is
    /// hidden.
    /// </summary>
    private readonly Dictionary<(int Hat, int Drop), HatsDropSelectButtonView> _buttons = [];
    private readonly Dictionary<(int Hat, int Drop), HatsDropSettingsView> _rows = [];
    /// <summary>
    /// How many hats of each number are on the board; sized by the first one added, so a removal
    /// needs an addition before it.
    /// </summary>
    private int[] _hatsOnBoard = [];

    /// <summary>What hats let go that are gone, should one come back.</summary>
    private readonly Dictionary<int, int[]> _remembered = [];

    public event Action<int, HatDrop, int>? OnHatParamsChanged;

    public event Action? OnHatDropsChanged;

    public bool IsAnyHatActive => _blocks.Exists(static block => block.Active);

    public void HatAddedOnBoardHandler(int id)
    {
        if (_hatsOnBoard.Length == 0)
            _hatsOnBoard = new int[_blocks.Count];
        _hatsOnBoard[id]++;
        // Further hats of the same number only raise the count.
        if (_blocks[id].Active)
            return;
        _blocks[id].Active = true;
        for (int i = 0; i < _dropIcons.Count; i++)
        {
            // A for loop has one variable for all its turns, so the handler needs a copy; with i
            // it would see the final count.
            int drop = i;
            var button = _buttons[(id, i)] = _selectButton.Copy(_selectRows[id]);
            button.Owner.Active = true;
            button.Icon = _dropIcons[i];
            button.OnClicked += () =>
            {
                AddDropSetting(id, drop, 0);
                _rows[(id, drop)].AskForWeight();
            };
        }
        // Weights kept from before, or loaded before the hat came, become rows again. Listeners
        // are told too, because closing the block had told them 0.
        if (_remembered.Remove(id, out int[]? weights))
        {
            for (int drop = 0; drop < weights.Length; drop++)
            {
                if (weights[drop] <= 0)
                    continue;
                AddDropSetting(id, drop, weights[drop]);
                NotifyHatDropsChanged(id, (HatDrop)(drop + 1), weights[drop]);
            }
        }
        RebuildLayouts();
    }

    public void HatRemovedFromBoardHandler(int hatId)
    {
        if (--_hatsOnBoard[hatId] >= 1)
            return;
        _blocks[hatId].Active = false;
        // Has to be read before the rows are destroyed below. A drop without a row gives 0: with
        // three drops and only the second set to 5, this keeps [0, 5, 0].
        _remembered[hatId] = [.. Enumerable.Range(0, _dropIcons.Count).Select(drop => _rows.GetValueOrDefault((hatId, drop))?.CurrentWeight ?? 0)];
        for (int i = 0; i < _dropIcons.Count; i++)
        {
            if (!_buttons.Remove((hatId, i), out var button))
                continue;
            button.Owner.Destroy();
            // Tells 0 for each drop of the hat, so the level holds no weights for a hat that is
            // gone; only this view remembers them.
            NotifyHatDropsChanged(hatId, (HatDrop)(i + 1), 0);
            RemoveRow(hatId, i);
        }
        RebuildLayouts();
    }

    public void AddDropSetting(int hatId, int dropId, int weight)
    {
        // A hat that is not on the board has nowhere to show it until it comes.
        if (!_blocks[hatId].Active)
        {
            if (!_remembered.TryGetValue(hatId, out int[]? weights))
                _remembered[hatId] = weights = new int[_dropIcons.Count];
            weights[dropId] = weight;
            return;
        }
        _buttons[(hatId, dropId)].Owner.Active = false;
        // An older row for the same drop is replaced, not doubled.
        RemoveRow(hatId, dropId);
        var row = _rows[(hatId, dropId)] = _row.Copy(_blocks[hatId]);
        row.Owner.Active = true;
        (row.Icon, row.Weight) = (_dropIcons[dropId], weight);
        // Subscribed after the weight was written, so a change raised by that writing reaches
        // nobody.
        row.OnWeightChanged += changed => NotifyHatDropsChanged(hatId, (HatDrop)(dropId + 1), changed);
        row.OnDeleteButtonClicked += () => DeleteDropSettingsHandler(hatId, dropId);
        _selectRows[hatId].Active = false;
        RebuildLayouts();
        OnHatDropsChanged?.Invoke();
    }

    public void DeleteDropSettingsHandler(int hatId, int dropId)
    {
        RemoveRow(hatId, dropId);
        // The weight is told as 0 here, whereas RemoveRow alone takes the row away silently.
        NotifyHatDropsChanged(hatId, (HatDrop)(dropId + 1), 0);
        _buttons[(hatId, dropId)].Owner.Active = true;
        RebuildLayouts();
        OnHatDropsChanged?.Invoke();
    }

    /// <summary>The settings stay.</summary>
    public void ClearHatSettings()
    {
        _remembered.Clear();
        // The keys are copied because RemoveRow changes the dictionary during the loop.
        foreach (var (hat, drop) in _rows.Keys.ToArray())
            RemoveRow(hat, drop);
        // With the rows gone, each drop can be chosen again.
        foreach (var button in _buttons.Values)
            button.Owner.Active = true;
    }

    public void NotifyHatDropsChanged(int hatId, HatDrop dropType, int weight) => OnHatParamsChanged?.Invoke(hatId, dropType, weight);

    /// <summary>Shows what a hat could let go besides, or puts it away.</summary>
    public void SwitchSelectRow(int hatId)
    {
        _selectRows[hatId].Active = !_selectRows[hatId].Active;
        RebuildLayouts();
        OnHatDropsChanged?.Invoke();
    }

    public void RebuildLayouts()
    {
        // The blocks come first, then the area that holds them.
        foreach (var block in _blocks)
            block.Area?.LayOut();
        Owner.Area?.LayOut();
    }

    private void RemoveRow(int hatId, int dropId)
    {
        if (_rows.Remove((hatId, dropId), out var row))
            row.Owner.Destroy();
    }
}

/// <summary>One thing that a hat lets go.</summary>
public sealed class HatsDropSettingsView : Component
{
    [Authored] private Image _icon;
    [Authored] private TextField _weight;
    [Authored] private Button _delete;

    public event Action<int>? OnWeightChanged;

    public event Action? OnDeleteButtonClicked;

    public Sprite Icon { set => _icon.Sprite = value; }

    public int Weight { set => _weight.Value = LevelSettingsPanelView.TextOf(value); }

    /// <summary>The next digits are the weight.</summary>
    public void AskForWeight() => _weight.Select();

    /// <summary>
    /// Text that is no number counts as 0, so such a row doesn't come back when its hat returns.
    /// </summary>
    public int CurrentWeight => int.TryParse(_weight.Value, out int weight) ? weight : 0;

    protected override void OnCreated()
    {
        // Empty or unreadable text raises no event, and listeners keep the last weight that could
        // be read.
        _weight.Changed.Add(text => LevelSettingsPanelView.TellNumber(text, weight => OnWeightChanged?.Invoke(weight)));
        _delete.Click.Add(() => OnDeleteButtonClicked?.Invoke());
    }
}

public sealed class HatsDropSelectButtonView : Component
{
    [Authored] private Image _icon;
    [Authored] private Button _button;

    public event Action? OnClicked;

    public Sprite Icon { set => _icon.Sprite = value; }

    protected override void OnCreated() => _button.Click.Add(() => OnClicked?.Invoke());
}
