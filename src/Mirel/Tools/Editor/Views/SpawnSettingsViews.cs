/*
 * Ties the toggles and text fields of the spawn settings to typed events, and lets a caller write
 * values back into them. Each view hooks up its controls in OnCreated and reports changes with the
 * colour, type or index they belong to. Numbers pass through the text helpers of
 * LevelSettingsPanelView or are parsed on the spot. The gate and lantern views also count what is
 * on the board through their Added and Removed handlers, and show a row only while its count is
 * above zero.
 */
namespace LevelEditor;

/// <summary>Whether gems of one colour come, and how often.</summary>
public sealed class GemSpawnSettingsView : Component
{
    [Authored] private Toggle _toggle;
    [Authored] private TextField _weight;

    public event Action<GemColor, bool>? OnGemSpawnToggled;

    public event Action<GemColor, int>? OnGemSpawnWeightChanged;

    [Authored] public GemColor Color { get; set; }

    public bool IsOn
    {
        get => _toggle.IsOn;
        set => _toggle.IsOn = value;
    }

    public int Weight
    {
        // Text that is no whole number, or one too large for an int, reads as 0.
        get => int.TryParse(_weight.Value, out int weight) ? weight : 0;
        set => _weight.Value = LevelSettingsPanelView.TextOf(value);
    }

    protected override void OnCreated()
    {
        _toggle.Changed.Add(value => OnGemSpawnToggled?.Invoke(Color, value));
        _weight.Changed.Add(text => LevelSettingsPanelView.TellNumber(text, weight => OnGemSpawnWeightChanged?.Invoke(Color, weight)));
    }
}

/// <summary>Which coins fall in from above, and how many.</summary>
public sealed class CoinsSpawnSettingsView : Component
{
    [Authored] private List<Toggle> _types;
    [Authored] private TextField _weight;
    [Authored] private TextField _moreThenTarget;

    public event Action<int>? OnCoinTypeChanged;

    public event Action<int>? OnCoinsWeightChanged;

    public event Action<int>? OnCoinsMoreThenTargetChanged;

    public void SetValues(int type, int weight, int moreThenTarget)
    {
        // All are switched off first, so that at most one is on afterwards. A type outside the
        // list then leaves them all off.
        foreach (var toggle in _types)
            toggle.IsOn = false;
        _types.ElementAtOrDefault(type)?.IsOn = true;
        (_weight.Value, _moreThenTarget.Value) = (LevelSettingsPanelView.TextOf(weight), LevelSettingsPanelView.TextOf(moreThenTarget));
    }

    protected override void OnCreated()
    {
        for (int i = 0; i < _types.Count; i++)
        {
            // The loop variable is shared by all handlers and would equal the list's count by the
            // time they run. The copy keeps each toggle's own index.
            int type = i;
            _types[i].Changed.Add(value =>
            {
                // Choosing another type also switches the former toggle off. Only the one that
                // goes on is reported, so one choice gives one event.
                if (value)
                    OnCoinTypeChanged?.Invoke(type);
            });
        }
        // An emptied field counts as 0 and is reported as such: "12" gives 12, "" gives 0.
        _weight.Changed.Add(text => OnCoinsWeightChanged?.Invoke(int.TryParse(text, out int weight) ? weight : 0));
        _moreThenTarget.Changed.Add(text => OnCoinsMoreThenTargetChanged?.Invoke(int.TryParse(text, out int count) ? count : 0));
    }
}

/// <summary>Which boosters the level suggests at its start.</summary>
public sealed class BoostersSpawnSettingsView : Component
{
    /// <summary>By <see cref="StartBoosterType"/>.</summary>
    [Authored] private List<Toggle> _toggles;

    public event Action<StartBoosterType, bool>? OnBoostersPriorityChanged;

    /// <summary>
    /// Needs at least as many values as there are toggles; a shorter array throws, and surplus
    /// values are ignored.
    /// </summary>
    public void SetBoostersPriority(bool[] values)
    {
        for (int i = 0; i < _toggles.Count; i++)
            _toggles[i].IsOn = values[i];
    }

    protected override void OnCreated()
    {
        for (int i = 0; i < _toggles.Count; i++)
        {
            // A toggle's place in the list is the number of its booster, so reordering the list
            // changes what each one means.
            var booster = (StartBoosterType)i;
            _toggles[i].Changed.Add(value => OnBoostersPriorityChanged?.Invoke(booster, value));
        }
    }
}

/// <summary>How many keys each gate on the board takes, and how often keys of their colours come.</summary>
public sealed class GatesSpawnSettingsView : Component
{
    /// <summary>By the gate's number, from 0; each stands in a row of its own.</summary>
    [Authored] private List<TextField> _locks;

    /// <summary>By colour, from 0; each stands in a row of its own.</summary>
    [Authored] private List<TextField> _keysWeights;

    /// <summary>
    /// How often each gate, and each colour, has been added and not yet removed. Both arrays get
    /// their size in OnCreated, so the Added and Removed handlers must not be called before it.
    /// </summary>
    private int[] _cellsOfGates = [];
    private int[] _cellsOfColors = [];

    public event Action<int, int>? OnLocksChanged;

    public event Action<int, int>? OnKeysWeightChanged;

    public bool IsAnyGateActive => _cellsOfGates.Any(static cells => cells > 0);

    /// <summary>
    /// Both arrays must cover all the fields of their list, in the same order.
    /// </summary>
    public void SetValues(int[] locks, int[] keysWeights)
    {
        for (int i = 0; i < _locks.Count; i++)
            _locks[i].Value = LevelSettingsPanelView.TextOf(locks[i]);
        for (int i = 0; i < _keysWeights.Count; i++)
            _keysWeights[i].Value = LevelSettingsPanelView.TextOf(keysWeights[i]);
    }

    public void GateAddedHandler(int gate, int color) => Count(gate, color, 1);

    public void GateRemovedHandler(int gate, int color) => Count(gate, color, -1);

    protected override void OnCreated()
    {
        (_cellsOfGates, _cellsOfColors) = (new int[_locks.Count], new int[_keysWeights.Count]);
        Listen(_locks, (gate, locks) => OnLocksChanged?.Invoke(gate, locks));
        Listen(_keysWeights, (color, weight) => OnKeysWeightChanged?.Invoke(color, weight));
    }

    /// <summary>
    /// Reports when editing ends, not at each keystroke. The index needs no copy here, because
    /// foreach gives each round a variable of its own.
    /// </summary>
    private static void Listen(List<TextField> fields, Action<int, int> tell)
    {
        foreach (var (i, field) in fields.Index())
            field.Ended.Add(text => LevelSettingsPanelView.TellNumber(text, number => tell(i, number)));
    }

    /// <summary>
    /// Updates both counts, then shows or hides the two rows. With gates 0 and 1 both of colour 2,
    /// the colour's count is 2; removing gate 0 hides that gate's row, but the colour's row stays
    /// until gate 1 goes as well.
    /// </summary>
    private void Count(int gate, int color, int change)
    {
        _locks[gate].Owner.Parent!.Active = (_cellsOfGates[gate] += change) > 0;
        _keysWeights[color].Owner.Parent!.Active = (_cellsOfColors[color] += change) > 0;
        // Rows have come or gone, so the area has to be arranged anew.
        Owner.Area!.LayOut();
    }
}

/// <summary>How much the lanterns of each colour on the board take.</summary>
public sealed class LanternSpawnSettingsView : Component
{
    /// <summary>By colour, from 0; each stands in a row of its own.</summary>
    [Authored] private List<TextField> _lives;

    private int[] _onBoard = [];

    public event Action<int, int>? OnLanternLivesChanged;

    /// <summary>
    /// Read from the rows themselves, whose visibility follows the counts.
    /// </summary>
    public bool IsAnyLanternActive => _lives.Exists(static lives => lives.Owner.Parent!.Active);

    public void SetLanternLives(int color, int lives) => _lives[color].Value = LevelSettingsPanelView.TextOf(lives);

    public void LanternAddedHandler(int color) => Count(color, 1);

    public void LanternRemovedHandler(int color) => Count(color, -1);

    public void NotifyLanternLivesChanged(int color, string text) => LevelSettingsPanelView.TellNumber(text, lives => OnLanternLivesChanged?.Invoke(color, lives));

    protected override void OnCreated()
    {
        for (int i = 0; i < _lives.Count; i++)
        {
            int color = i;
            _lives[i].Ended.Add(text => NotifyLanternLivesChanged(color, text));
        }
    }

    private void Count(int color, int change)
    {
        // Made at the first count rather than in OnCreated, so lanterns can be reported before the
        // view has been created.
        if (_onBoard.Length == 0)
            _onBoard = new int[_lives.Count];
        _onBoard[color] += change;
        _lives[color].Owner.Parent!.Active = _onBoard[color] > 0;
        Owner.Area!.LayOut();
    }
}
