using Mirel.Location.Config;

namespace Mirel.Location;

/// <summary>Hands the object over to a window or a match-3 level, whose end leads out of the state.</summary>
public sealed class StateModifierScript(LocationObject obj, ObjectState state, TokenStateScript scriptToken) : IStateModifier
{
    /// <summary>Something else has led out of the state: no result counts any more.</summary>
    public bool IsLeft { get; private set; }

    public void Activate()
    {
        PreloadStateScriptIcons();
        RunScript();
    }

    public void Clean() => IsLeft = true;

    public void FailScript() => obj.Match3Processor.FailScript();

    /// <summary>It has ended well.</summary>
    public void Complete() => Leave(scriptToken.State);

    public void Fail() => Leave(scriptToken.FailState);

    private void PreloadStateScriptIcons()
    {
        if (scriptToken.Icon is { } icon)
            ImageLoader.Instance.QueueImageToLoad(icon);
    }

    private void RunScript()
    {
        switch (scriptToken.Type)
        {
            case ModifierScriptType.CraftWindow:
                LocationNeighbours.Crafting.TryOpenCraftWindow(obj, scriptToken);
                break;
            case ModifierScriptType.RepairWindow:
                LocationNeighbours.Crafting.TryOpenRepairWindow(obj, scriptToken);
                break;
            case ModifierScriptType.M3Level:
                obj.Match3Processor.RunMatch3Script(this, scriptToken);
                break;
            default:
                Complete();
                break;
        }
    }

    private void Leave(string? newState)
    {
        if (!IsLeft)
            state.HandleModifier(scriptToken, newState);
    }
}
