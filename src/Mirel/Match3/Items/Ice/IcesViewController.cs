/*
 * Times a glint that crosses the board diagonal by diagonal. IceView adds and removes itself, and
 * the clock stands still while there is no ice or no board.
 */
namespace Match3.ECS.View;

/// <summary>Every few seconds a glint runs across all ice of the board, from the upper left to the lower right.</summary>
public sealed class IcesViewController : MBSingleton<IcesViewController>
{
    private const float TIME_WAIT = 15;
    private const float STEP_DELAY = 0.13f;
    private const float MostDelay = 2;

    private readonly List<IceView> _ices = [];
    private float _time;
    private int _step;

    public void AddToCrowd(IceView ice) => _ices.Add(ice);

    public void RemoveFromCrowd(IceView ice) => _ices.Remove(ice);

    protected override void OnFrame()
    {
        if (_ices.Count == 0 || Contexts.sharedInstance.board is not { hasBoard: true, board: var board })
            return;
        _time += Time.Delta;
        // At 15.4 s this is 0.4 / 0.13, cut to 3, so ice where x + y is 3 glints. Each step is
        // handled in one frame only.
        int step = (int)((_time - TIME_WAIT) / STEP_DELAY);
        if (_time < TIME_WAIT || step == _step)
            return;
        _step = step;
        if (step < board.Width + board.Height)
        {
            foreach (var ice in _ices)
            {
                if (ice.BlinkCell is { } cell && cell.x + cell.y == step)
                    ice.MakeBlink();
            }
            return;
        }
        _step = 0;
        // Starting between -2 and 0 makes the next pause 15 to 17 s long.
        _time = -MostDelay * Random.Shared.NextSingle();
    }
}
