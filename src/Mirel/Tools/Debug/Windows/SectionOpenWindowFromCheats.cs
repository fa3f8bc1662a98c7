using UI.Setup.Dev;

namespace Mirel.Debuggers;

/// <summary>A button for each of the <see cref="TestWindows"/>, group by group.</summary>
public sealed class SectionOpenWindowFromCheats : WindowSection<CheatsOpenWindow>
{
    [Authored] private SceneObject? _errorObject;
    [Authored] private Text? _errorText;

    /// <summary>A heading with buttons below; the first of both are templates for the others.</summary>
    [Authored] private List<SceneObject> _columns = [];

    [Authored] private SceneObject _group;
    [Authored] private SceneObject _button;

    public override void InitWith(CheatsOpenWindow? setup)
    {
        base.InitWith(setup);
        FillGroups();
    }

    /// <summary>The text stays as long as the window is open.</summary>
    public void ShowErrorMsg(string text)
    {
        if (_errorText.Alive() is not { } label || _errorObject.Alive() is not { } box)
            return;
        label.Value = text;
        box.Active = true;
    }

    /// <summary>Each group goes where most room is left.</summary>
    private void FillGroups()
    {
        int[] heights = new int[_columns.Count];
        foreach (var group in TestWindows.All.GroupBy(static window => window.Group))
        {
            int column = Array.IndexOf(heights, heights.Min());
            heights[column] += group.Count() + 1;
            var list = _group.Copy(_columns[column]);
            list.GetInChildren<Text>(inactive: true)!.Value = group.Key;
            list.Active = true;
            foreach (var window in group)
            {
                var button = _button.Copy(list);
                button.Name = window.Name;
                button.GetInChildren<Text>(inactive: true)!.Value = window.Name;
                button.Get<Button>()!.Click.Add(() => Open(window));
                button.Active = true;
            }
        }
    }

    private void Open(TestWindow window)
    {
        if (window.IsInLevel && !ObjectScene.IsInsideM3Level())
            ShowErrorMsg("Need to be inside match3 level to show this window!");
        else
            window.Show();
    }
}
