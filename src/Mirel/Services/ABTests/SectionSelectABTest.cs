/*
 * Shows a list of game variants to a tester and stores the chosen one in the developer settings.
 * InitWith builds one row per variant and marks the one in force; clicks reach OnSwitchTest, which
 * keeps a single row selected. SaveSelectedABTest writes the choice, saves it, answers whoever
 * opened the window and closes it. Closing without a choice answers with null.
 */
using Kernova.ABTests;
using Kernova.Bundles;
using UI.Setup.Dev;

namespace Mirel.Debuggers;

/// <summary>Lets a tester choose the variant of the game that the next start takes.</summary>
public sealed class SectionSelectABTest : WindowSection<SelectABTest>
{
    /// <summary>
    /// Both labels serve as row names and as the values that SaveSelectedABTest switches on, so a
    /// test must not bear either name.
    /// </summary>
    private const string DEV_DEFAULT_AB_TESTS = "[DEFAULT]";
    private const string DEV_NO_AB_TESTS = "[NO AB TESTS]";
    private const string LocalTests = "m3-assets/uploads/abtests";

    /// <summary>The first row; the others are copies.</summary>
    [Authored] private ABTestElement _row;

    [Authored] private SceneObject _applySelectedButton;

    private readonly List<ABTestElement> _rows = [];
    private ABTestElement? _selectedTest;
    private Action<string?>? _onABTestSelected;

    public override void InitWith(SelectABTest? setup)
    {
        _onABTestSelected = setup?.OnComplete;
        base.InitWith(setup);
        var develop = SaveFacade.MiscInfo.Develop;
        // A forced test that is no longer in the list matches no row, so nothing is marked and the
        // apply button stays off until a row is clicked.
        string? current = develop.ABBehaviour switch
        {
            ABTestsBehaviour.Default or ABTestsBehaviour.GiveAChoice => DEV_DEFAULT_AB_TESTS,
            ABTestsBehaviour.ForceDisabled => DEV_NO_AB_TESTS,
            _ => develop.ABSelected,
        };
        foreach (string name in (string[])[DEV_DEFAULT_AB_TESTS, DEV_NO_AB_TESTS, .. FindTests().OrderDescending()])
        {
            // The authored row shows the first name and is the model for the copies. By then it
            // may already be marked and have a click handler, which is why Init resets both on
            // each row.
            var row = _rows.Count == 0 ? _row : _row.Copy(_row.Owner.Parent);
            _rows.Add(row);
            row.Init(name, OnSwitchTest);
            if (name == current)
                OnSwitchTest(row);
        }
        _applySelectedButton.Active = _selectedTest.IsAlive();
    }

    public void OnSwitchTest(ABTestElement row)
    {
        if (row == _selectedTest)
            return;
        // There is no row to unmark at the first selection.
        _selectedTest.Alive()?.SetSelected(false);
        _selectedTest = row;
        row.SetSelected(true);
        _applySelectedButton.Active = true;
    }

    /// <summary>Bound to the button below the list.</summary>
    public void SaveSelectedABTest()
    {
        if (_selectedTest.Alive() is not { } selected)
            return;
        var develop = SaveFacade.MiscInfo.Develop;
        develop.ABBehaviour = selected.AbName switch
        {
            DEV_DEFAULT_AB_TESTS or "" => ABTestsBehaviour.Default,
            DEV_NO_AB_TESTS => ABTestsBehaviour.ForceDisabled,
            _ => ABTestsBehaviour.ForceSelected,
        };
        // The stored name changes only for a forced test. After "ab_x" and then the default row,
        // the behaviour is Default while "ab_x" stays stored without being used.
        if (develop.ABBehaviour == ABTestsBehaviour.ForceSelected)
            develop.ABSelected = selected.AbName;
        SaveFacade.MiscInfo.SetChanged();
        SaveFacade.Instance.Save();
        // The order matters. The provider reads the settings again in its callback, so they must
        // be set before the answer, and the answer must precede closing, since Close answers with
        // null, which means that nothing was chosen.
        Answer(selected.AbName);
        CloseWindowAnimated();
    }

    /// <summary>Whoever waits for the answer goes on, whatever it is.</summary>
    public override void Close()
    {
        base.Close();
        Answer(null);
    }

    /// <summary>
    /// Passed by reference so that the handler can be used up: after a saved choice, the null from
    /// Close must not reach it as a second answer.
    /// </summary>
    private void Answer(string? name) => Once.Tell(ref _onABTestSelected, name);

    private static IEnumerable<string> FindTests()
    {
        if (!AssetsDebugger.UseLocalAssets)
            return BundlesModel.Instance.GetAbTestsNames();
        return LocalRepository.Find(LocalTests) is { } folder && Directory.Exists(folder)
            ? Directory.GetDirectories(folder, "ab_*").Select(static path => Path.GetFileName(path))
            : [];
    }
}

/// <summary>One variant in the list.</summary>
public sealed class ABTestElement : Component
{
    [Authored] private Button _selectButton;
    [Authored] private SceneObject _imageSelected;
    [Authored] private Text _textName;

    public string AbName { get; private set; } = "";

    public void Init(string name, Action<ABTestElement> onSelect)
    {
        AbName = _textName.Value = name;
        // Old handlers go first, or one click would also select the row for an earlier Init.
        _selectButton.Click.Clear();
        _selectButton.Click.Add(() => onSelect(this));
        SetSelected(false);
    }

    public void SetSelected(bool isSelected) => _imageSelected.Active = isSelected;
}
