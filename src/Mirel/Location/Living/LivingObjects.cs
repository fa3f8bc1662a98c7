using Match3.Infrastructure;

namespace Mirel.Location;

/// <summary>Gives the objects of places what makes them live.</summary>
public static class LivingObjects
{
    public static void Install()
    {
        var bubbles = new ObjectBubbles();
        (LocationNeighbours.Modifiers, LocationNeighbours.Bubbles, LocationNeighbours.Energy) = (new StateModifiers(), bubbles, new RevealEnergyByAvatar(bubbles));
        LevelNeighbours.Reactions = M3ResultReaction.Instance;
    }
}
