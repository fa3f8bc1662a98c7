using Mirel.Debuggers;
using UI.Setup.Games;
using UI.Setup.HelpDesk;

namespace Mirel.Services;

/// <summary>The windows of the games service and the help desk, with made-up content.</summary>
public static class PartnerTestWindows
{
    private const string Group = "Services";

    public static void Add()
    {
        TestWindows.Add(Group, "Sign in", static () => new SignIn(static _ => { }));
        TestWindows.Add(Group, "Achievements", static () => new Achievements("Robin", new HashSet<string> { "first_light", "workbench" }, static () => { }));
        TestWindows.Add(Group, "Answers", static () => new HelpCenter());
        TestWindows.Add(Group, "Letter", static () => new NewRequest(static (_, onSent) => onSent(true)));
        TestWindows.Add(Group, "Letters", static () => new RequestList(
        [
            new("The cat has eaten my potion and now it glows.", "That wears off by morning. We have put a new potion into your bag."),
            new("Where does the mill go at night?", null),
        ]));
        TestWindows.Add(Group, "No letters", static () => new RequestList([]));
    }
}
