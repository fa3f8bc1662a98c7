/*
 * Ties the fields of the settings panel to events and fills them from a loaded level. Init
 * connects everything; numbers pass through TellNumber, which drops text that can't be read.
 * UpdateSettingsData goes the other way and hands the gem, coin, booster, gate, hat and lantern
 * settings to their own views. Elements put on or taken off the board go through FollowBoard to
 * the view for hats, lanterns or gates. These paths end in UpdateSpawnSettingsPanel, which decides
 * what rows are there.
 */
using System.Globalization;
using Match3;

namespace LevelEditor;

/// <summary>All settings of the level as fields. What is written there goes out as events; a loaded level fills them.</summary>
public sealed class LevelSettingsPanelView : Component
{
    [Authored] private TextField _levelName;
    [Authored] private TextField _boardShiftX;
    [Authored] private TextField _boardShiftY;
    [Authored] private TextField _movesCount;
    [Authored] private DropDown _target1;
    [Authored] private DropDown _target2;
    [Authored] private TextField _target1Count;
    [Authored] private TextField _target2Count;
    [Authored] private TextField _maxBooksOnBoard;
    [Authored] private TextField _tags;
    [Authored] private Button _save;
    [Authored] private Button _load;
    [Authored] private Button _play;
    [Authored] private SceneObject _bookSpawnPanel;
    [Authored] private Area _spawnSettings;
    [Authored] private List<GemSpawnSettingsView> _gems;
    [Authored] private CoinsSpawnSettingsView _coins;
    [Authored] private LanternSpawnSettingsView _lanterns;
    [Authored] private GatesSpawnSettingsView _gates;
    [Authored] private BoostersSpawnSettingsView _boosters;
    [Authored] private HatsSpawnSettingsView _hats;

    private EditorConfiguration _configuration = null!;

    public event Action<string>? OnLevelNameChanged;
    public event Action<IntVector2>? OnBoardShiftChanged;
    public event Action<int>? OnMovesCountChanged;
    public event Action<string>? OnTarget1Changed;
    public event Action<string>? OnTarget2Changed;
    public event Action<int>? OnTarget1CountChanged;
    public event Action<int>? OnTarget2CountChanged;
    public event Action<GemColor, bool>? OnGemToggleChanged;
    public event Action<GemColor, int>? OnGemWeightChanged;
    public event Action<int>? OnMaxBooksOnBoardChanged;
    public event Action<string>? OnTagsChanged;
    public event Action? OnSaveButtonClick;
    public event Action? OnLoadButtonClick;
    public event Action? OnPlayButtonClick;

    public CoinsSpawnSettingsView CoinsSpawnSettings => _coins;

    public LanternSpawnSettingsView LanternSpawnSettings => _lanterns;

    public GatesSpawnSettingsView GatesSpawnSettings => _gates;

    public BoostersSpawnSettingsView BoostersSpawnSettings => _boosters;

    public HatsSpawnSettingsView HatsSpawnSetting => _hats;

    /// <summary>
    /// To be called once: each call adds the handlers again, and a change would then be told twice.
    /// </summary>
    public void Init(EditorConfiguration configuration)
    {
        _configuration = configuration;
        // Filled before the lists get their handlers, so filling them is not told as a choice.
        FillTargetDropDowns();
        _levelName.Changed.Add(text => OnLevelNameChanged?.Invoke(text));
        // The event is read when the text changes, not now, so those who subscribe after Init are
        // heard too.
        _movesCount.Changed.Add(text => TellNumber(text, OnMovesCountChanged));
        _save.Click.Add(() => OnSaveButtonClick?.Invoke());
        _load.Click.Add(() => OnLoadButtonClick?.Invoke());
        _play.Click.Add(() => OnPlayButtonClick?.Invoke());
        _target1.Changed.Add(_ => Tell(OnTarget1Changed, _target1.Chosen));
        _target2.Changed.Add(_ => Tell(OnTarget2Changed, _target2.Chosen));
        // From here on fields listen to Ended, not to Changed, so a half-written count, shift or
        // tag list is not told.
        _target1Count.Ended.Add(text => TellNumber(text, OnTarget1CountChanged));
        _target2Count.Ended.Add(text => TellNumber(text, OnTarget2CountChanged));
        _boardShiftX.Ended.Add(_ => TellShift());
        _boardShiftY.Ended.Add(_ => TellShift());
        _maxBooksOnBoard.Ended.Add(text => TellNumber(text, OnMaxBooksOnBoardChanged));
        _tags.Ended.Add(text => OnTagsChanged?.Invoke(text));
        foreach (var gem in _gems)
        {
            gem.OnGemSpawnToggled += (color, value) => OnGemToggleChanged?.Invoke(color, value);
            gem.OnGemSpawnWeightChanged += (color, weight) => OnGemWeightChanged?.Invoke(color, weight);
        }
        _hats.OnHatDropsChanged += UpdateSpawnSettingsPanel;
        UpdateSpawnSettingsPanel();
    }

    public void FillTargetDropDowns()
    {
        // GEM becomes one entry per colour, titled by GetTitle, and each other target one entry
        // with its enum name. SetTarget finds entries by the same titles, so the two have to
        // agree.
        List<string> titles =
        [
            .. Enum.GetValues<Target>().SelectMany(static target => target == Target.GEM
                ? Enum.GetValues<GemColor>().Select(static color => LevelSettings.GetTitle(new LevelTarget { Target = Target.GEM, ColorId = (int)color }))
                : [$"{target}"]),
        ];
        (_target1.Options, _target2.Options) = (titles, titles);
    }

    public void UpdateSettingsData(LevelSettings? settings)
    {
        // Without settings the fields keep what they show.
        if (settings is null)
            return;
        // Fields tell what is written into them, so each gets its value from a list that they can't change on the way.
        var (moves, shift, books, tags) = (settings.MovesCount, settings.Shift, settings.MaxBooksOnBoard, string.Join(',', settings.Tags));
        _levelName.Value = settings.LevelName;
        (_boardShiftX.Value, _boardShiftY.Value) = (TextOf(shift.x), TextOf(shift.y));
        _movesCount.Value = TextOf(moves);
        SetTarget(0, settings.Target1);
        SetTarget(1, settings.Target2);
        (_target1Count.Value, _target2Count.Value) = (TextOf(settings.Target1.Count), TextOf(settings.Target2.Count));
        (_tags.Value, _maxBooksOnBoard.Value) = (tags, TextOf(books));
        SetGemsSpawnSettings(settings.GemsSpawnSettings);
        _coins.SetValues(settings.CoinsSpawnLives, settings.CoinsWeight, settings.CoinsMoreThenTarget);
        _boosters.SetBoostersPriority(settings.BoostersPriority);
        _gates.SetValues(settings.GatesLocks, settings.GateKeysWeight);
        // AddDropSetting only adds or replaces, so drops that the new level lacks would stay
        // without this.
        _hats.ClearHatSettings();
        foreach (var (hat, weights) in settings.HatSpawnSettings)
        {
            for (int drop = 0; drop < weights.Length; drop++)
            {
                // Only weights above 0 get a row: [0, 3, 0] gives one, for drop 1. For a hat not
                // yet on the board, the weight is kept until it comes.
                if (weights[drop] > 0)
                    _hats.AddDropSetting(hat, drop, weights[drop]);
            }
        }
        for (int color = 0; color < settings.LanternLives.Length; color++)
            _lanterns.SetLanternLives(color, settings.LanternLives[color]);
        UpdateSpawnSettingsPanel();
    }

    /// <summary>A target that can't be chosen leaves the list as it is.</summary>
    public void SetTarget(int index, LevelTarget target)
    {
        // 0 is the first target; any other index means the second.
        var list = index == 0 ? _target1 : _target2;
        // IndexOf gives -1 for a title that isn't in the list, and the pattern then fails.
        if (list.Options.IndexOf(LevelSettings.GetTitle(target)) is >= 0 and var option)
            list.Value = option;
    }

    public void SetGemsSpawnSettings(Dictionary<GemColor, GemSpawnSettings> spawnSettings)
    {
        foreach (var gem in _gems)
        {
            // A colour missing from the settings leaves its row unchanged.
            if (spawnSettings.TryGetValue(gem.Color, out var settings))
                (gem.IsOn, gem.Weight) = (settings.IsActive, settings.Weight);
        }
    }

    /// <summary>
    /// The hat view counts, so each element reported here must be reported once to
    /// ElementRemovedFromBoardHandler when it goes, or its block stays open.
    /// </summary>
    public void ElementAddedOnBoardHandler(ElementPointer pointer, string elementName) =>
        FollowBoard(elementName, _hats.HatAddedOnBoardHandler, _lanterns.LanternAddedHandler, _gates.GateAddedHandler);

    public void ElementRemovedFromBoardHandler(ElementPointer pointer, string elementName) =>
        FollowBoard(elementName, _hats.HatRemovedFromBoardHandler, _lanterns.LanternRemovedHandler, _gates.GateRemovedHandler);

    /// <summary>Rows for books, lanterns, gates and hats are there while the level has them.</summary>
    public void UpdateSpawnSettingsPanel()
    {
        // Targets other than gems are titled by their enum name, so comparing with that name is
        // enough.
        _bookSpawnPanel.Active = _target1.Chosen == $"{Target.BOOK}" || _target2.Chosen == $"{Target.BOOK}";
        _lanterns.Owner.Active = _lanterns.IsAnyLanternActive;
        _gates.Owner.Active = _gates.IsAnyGateActive;
        _hats.Owner.Active = _hats.IsAnyHatActive;
        // Comes last, as the lines above change which rows take up room.
        _spawnSettings.LayOut();
    }

    /// <summary>
    /// Writes in the culture that TellNumber reads with, so a number comes back the same whatever
    /// the system's language.
    /// </summary>
    internal static string TextOf(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>What is no number says nothing.</summary>
    internal static void TellNumber(string text, Action<int>? listeners)
    {
        // Takes whole numbers with a sign or spaces around them: "-3" tells -3, while "" and "1.5"
        // tell nothing.
        if (int.TryParse(text, CultureInfo.InvariantCulture, out int number))
            listeners?.Invoke(number);
    }

    private void Tell(Action<string>? listeners, string target)
    {
        // Listeners hear of the target first; then the book row follows the new choice.
        listeners?.Invoke(target);
        UpdateSpawnSettingsPanel();
    }

    private void TellShift()
    {
        // Both halves must be readable, as the shift goes out whole: an empty x holds back a
        // change of y as well.
        if (int.TryParse(_boardShiftX.Value, CultureInfo.InvariantCulture, out int x) && int.TryParse(_boardShiftY.Value, CultureInfo.InvariantCulture, out int y))
            OnBoardShiftChanged?.Invoke(new IntVector2(x, y));
    }

    /// <summary>
    /// Shared by adding and removing, which differ only in the handlers they pass. Elements of
    /// other types return early and cause no new layout.
    /// </summary>
    private void FollowBoard(string elementName, Action<int> tellHats, Action<int> tellLanterns, Action<int, int> tellGates)
    {
        if (elementName.Length == 0)
            return;
        var element = _configuration.GetBoardElementById(elementName);
        // Hats and gates are numbered from 1 but their views count from 0, so hat 1 goes to block
        // 0. Lanterns go by their index as it is.
        if (element.ElementType == ElementType.HAT)
            tellHats(element.Number - 1);
        else if (element.ElementType == ElementType.LANTERN)
            tellLanterns(element.Index);
        else if (element.ElementType == ElementType.GATE)
            tellGates(element.Number - 1, element.Index);
        else
            return;
        UpdateSpawnSettingsPanel();
    }
}
