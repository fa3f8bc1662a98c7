namespace Match3.ECS.View;

/// <summary>The rules count ticks, the views seconds.</summary>
public static class BoardTime
{
    public static float SecondsUntil(long tick) => (tick - Contexts.CurrentTick) / (float)Configuration.Settings.TickRate;
}
