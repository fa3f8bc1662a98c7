using Mirel.Location;
using Mirel.Location.Config;

namespace Mirel.Crafting;

/// <summary>States of objects that end with a craft or a repair.</summary>
public sealed class CraftingStates : IStateModifiers
{
    public IStateModifier? Create(LocationObject obj, ObjectState state, TokenStateScript script) =>
        script.Type is ModifierScriptType.CraftWindow or ModifierScriptType.RepairWindow ? new CraftingState(obj, script) : null;

    private sealed class CraftingState(LocationObject obj, TokenStateScript script) : IStateModifier
    {
        public void Activate()
        {
            if (script.Type == ModifierScriptType.CraftWindow)
                LocationNeighbours.Crafting.TryOpenCraftWindow(obj, script);
            else
                LocationNeighbours.Crafting.TryOpenRepairWindow(obj, script);
        }

        public void Clean() { }
    }
}
