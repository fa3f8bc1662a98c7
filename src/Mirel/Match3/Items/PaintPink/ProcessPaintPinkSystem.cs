namespace Match3.ECS.Systems;

/// <summary>Whatever has a colour and rests on paint turns pink.</summary>
public sealed class ProcessPaintPinkSystem(Contexts contexts) : AfterCalmSystem(contexts, CalmWaiter.PaintPink)
{
    private readonly ItemsContext _items = contexts.items;
    private readonly InputContext _input = contexts.input;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly Group<BoardEntity> _paintedCells = contexts.board.GetGroup(BoardMatcher.PaintPink);

    protected override void SafeExecute(List<StateEntity> entities)
    {
        _input.Unblock(InputBlocker.PaintPink);
        bool isPainted = false;
        foreach (var cell in _paintedCells)
            isPainted |= RepaintBy(cell);
        if (isPainted)
            BoardSounds.Play(M3SoundEnum.SludgeAppear);
    }

    private bool RepaintBy(BoardEntity cell)
    {
        if (_items.GetItemIn(cell.position.Value) is not { hasDestroying: false, isLocked: false, isCovered: false, hasIced: false, hasColor: true } item
            || item.color.Value == ElementColor.Love)
            return false;
        item.ReplaceColor(ElementColor.Love);
        // Lets matches of the new colour begin before anybody else has a turn.
        _reactions.CreateBusy(item.position.Value, 1);
        // It gets a new one in its new colour.
        if (item.hasView)
            item.DestroyView();
        return true;
    }
}
