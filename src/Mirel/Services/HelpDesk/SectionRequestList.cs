/*
 * Shows the player's letters, each with its answer or a waiting text, and a note if there are
 * none.
 */
using UI.Setup.HelpDesk;

namespace UI;

public sealed class SectionRequestList : WindowSection<RequestList>
{
    [Authored] private List<HelpEntry> _entries = [];
    [Authored] private SceneObject _nothing;

    public override void InitWith(RequestList? setup)
    {
        base.InitWith(setup);
        var requests = setup?.Requests ?? [];
        // Switches off old rows first, because the loop only switches on as many as there are
        // letters now.
        DisableAllListItems(_entries);
        _nothing.Active = requests.Count == 0;
        for (int i = 0; i < requests.Count; i++)
            GetListItem(_entries, i).Show(requests[i].Text, requests[i].Answer ?? Localization.String("help.letters.waiting"));
    }

    protected override void SetText() => SetHeaderText(Localization.String("help.letters.title"));
}
