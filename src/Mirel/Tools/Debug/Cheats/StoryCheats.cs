using UI.Setup.Match3;

namespace Mirel.Debuggers;

/// <summary>Takes the player past the questline that runs; past several main ones at once, by a list of those to come.</summary>
public sealed class CheatSkipQuestline : CheatsButton
{
    private const string Folder = "quest_lines/";

    [Authored] private QuestLineTypeEnum _questlineType = QuestLineTypeEnum.MainQuestLine;
    [Authored] private SceneObject? _choosePanel;

    /// <summary>The first button of the list; the others are copies.</summary>
    [Authored] private Button? _chooseButton;

    private readonly List<Button> _chooseBtnsList = [];

    public override void Function()
    {
        if (GlobalQuestManager.IsSkippingNow)
            Log.Error("Skip in progress!");
        else if (GlobalQuestManager.Instance.GetActiveQuest() is not { } active)
            Log.Error("No active quest! You should start questline before skip it!");
        else if (_questlineType != QuestLineTypeEnum.MainQuestLine)
            GlobalQuestManager.SkipToNextQuestline(_questlineType);
        else if (_choosePanel.Alive() is { Active: true })
            HideChooser();
        else
            ShowChooser(GlobalQuestManager.Instance.QuestLines.FirstOrDefault(line => line.QuestLine == active.QuestLine)?.Name);
    }

    public void SkipTo(string questline)
    {
        GlobalQuestManager.SkipMainLineTo(questline);
        HideChooser();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        HideChooser();
    }

    private void ShowChooser(string? current)
    {
        string[] lines = [.. GlobalQuestManager.Instance.Config.MainLines.Select(static line => line.Item)];
        int next = Array.IndexOf(lines, current) + 1;
        if (next == lines.Length)
        {
            Log.Error("Can't skip last questline!");
            return;
        }
        if (_chooseButton.Alive() is not { } template || _choosePanel.Alive() is not { } panel)
            return;
        foreach (string line in lines[next..])
        {
            var button = _chooseBtnsList.Count == 0 ? template : template.Copy(template.Owner.Parent);
            _chooseBtnsList.Add(button);
            button.Owner.GetInChildren<Text>(inactive: true)!.Value = line.Replace(Folder, "");
            button.Click.Add(() => SkipTo(line));
        }
        panel.Active = true;
    }

    private void HideChooser()
    {
        _choosePanel.Alive()?.Active = false;
        foreach (var copy in _chooseBtnsList.Skip(1).Where(static copy => copy.IsAlive()))
            copy.Owner.Destroy();
        _chooseBtnsList.Clear();
        _chooseButton.Alive()?.Click.Clear();
    }
}

public sealed class CheatStartMatch3 : CheatsButton
{
    public override void Function() => ShowInstead(new Match3CheatsEnterLevel());
}

/// <summary>Leads to a place by its name, whatever the story says.</summary>
public sealed class CheatStarsNull : CheatsButton
{
    private static readonly string[] Places = ["grandfather", "ml_1_07_carl"];

    /// <summary>Which of them.</summary>
    [Authored] private int _cLevel;

    public override void Function() => LoadLocationCommand.CreateAndExecute(Places[_cLevel]);
}

/// <summary>Scripts of places, by hand.</summary>
public sealed class CheatShowScripts : CheatsButton
{
    public override void Function() => ShowInstead<ScriptWindow>();
}
