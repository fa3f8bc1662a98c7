namespace Match3.ECS.Systems.Input;

/// <summary>The board does not listen before the game has begun.</summary>
public sealed class InitInputSystem(Contexts contexts) : IInitializeSystem
{
    private readonly InputContext _input = contexts.input;

    public void Initialize()
    {
        _input.SetBlocked([]);
        _input.Block(InputBlocker.GameStarting);
    }
}
