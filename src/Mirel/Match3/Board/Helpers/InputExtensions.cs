namespace Match3.ECS.Extensions;

/// <summary>What the player does to the board, and the reasons for which the board does not listen.</summary>
public static class InputExtensions
{
    public static void CreateClick(this InputContext input, IntVector2 position)
    {
        var click = input.CreateEntity();
        click.isClick = true;
        click.AddPosition(position);
    }

    public static void CreateDrag(this InputContext input, IntVector2 position, Direction4 direction)
    {
        var drag = input.CreateEntity();
        drag.AddPosition(position);
        drag.AddDrag(direction);
    }

    public static void Block(this InputContext input, InputBlocker blocker)
    {
        var blockers = input.blocked.Blockers;
        blockers.Add(blocker);
        input.ReplaceBlocked(blockers);
    }

    public static void Unblock(this InputContext input, InputBlocker blocker)
    {
        var blockers = input.blocked.Blockers;
        if (blockers.Remove(blocker))
            input.ReplaceBlocked(blockers);
        else
            BugTrack.NotifyError(BugData.Get(input).Add($"Input Block can't unblock {blocker}"));
    }

    public static bool IsBlocked(this InputContext input) => input.blocked.Blockers.Count > 0;

    public static bool IsBlockedBy(this InputContext input, InputBlocker blocker) => input.blocked.Blockers.Contains(blocker);
}
