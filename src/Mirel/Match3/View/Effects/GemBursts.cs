namespace Match3.ECS.View;

/// <summary>Gems fly to pieces of their colour. One object serves the whole board, since the pieces outlive the gems.</summary>
public sealed class GemBursts : Component
{
    /// <summary>A flash, in any colour.</summary>
    [Authored] private Particles _flash;

    /// <summary>Water, nature, air, earth, fire, love.</summary>
    [Authored] private Particles[] _pieces;

    [Authored] private int _count = 9;

    /// <param name="place">In the world.</param>
    public void Burst(ElementColor color, Color light, Vector3 place)
    {
        var pieces = _pieces[(int)color - 1];
        pieces.Owner.Position = _flash.Owner.Position = place;
        pieces.Emit(_count);
        _flash.StartColor = light;
        _flash.Emit(1);
    }
}
