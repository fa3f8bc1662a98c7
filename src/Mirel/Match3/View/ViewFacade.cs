namespace Match3.Infrastructure.View;

/// <summary>Where things of the board stand on screen. The controller of a run fills this in before the systems are built.</summary>
public static class ViewFacade
{
    /// <summary>Holds the cells.</summary>
    public static SceneObject Board { get; set; } = null!;

    /// <summary>Holds items and effects.</summary>
    public static SceneObject Elements { get; set; } = null!;

    public static IMatch3ViewFactory ViewFactory { get; set; } = null!;

    /// <summary>World units per cell.</summary>
    public static float CellSize { get; set; } = 1;

    /// <summary>The middle of a cell, below <see cref="Board"/> and <see cref="Elements"/>.</summary>
    public static Vector3 PositionToBoard(IntVector2 itemPos) => PositionToBoard(itemPos.x, itemPos.y);

    public static Vector3 PositionToBoard(int x, int y) => new Vector3(x, -y, 0) * CellSize;

    /// <summary>The middle of an element of several cells.</summary>
    /// <param name="pos">Its lower left cell.</param>
    public static Vector3 PositionToBoard(IntVector2 pos, IntVector2 size) =>
        new Vector3((size.x - 1) * 0.5f + pos.x, (size.y - 1) * 0.5f - pos.y, 0) * CellSize;

    public static Vector3 PositionToWorld(IntVector2 itemPos) => Board.LocalToWorld(PositionToBoard(itemPos));

    /// <summary>The turn in degrees of a picture that is drawn pointing down.</summary>
    public static float ToZEulerAngle(Direction4 dir) => dir.Cast(left: -90f, up: 180f, right: 90f, down: 0f);

    /// <summary>The same for a vector along an axis.</summary>
    public static float ToZEulerAngle(IntVector2 v)
    {
        if (v.x == 0)
            return v.y >= 0 ? 0 : 180;
        if (v.y == 0)
            return v.x > 0 ? 90 : -90;
        float angle = MathF.Atan(v.y / (float)v.x) * (180 / MathF.PI);
        return (int)(v.y < 1 ? -angle : v.x > 0 ? angle + 90 : angle - 90);
    }

    /// <summary>Shows an effect in a cell.</summary>
    public static SceneObject? GetEffect(IntVector2 pos, EffectType effect)
    {
        var view = ViewFactory.GetEffect(effect);
        view?.SetParent(Elements, keepWorld: true);
        view?.LocalPosition = PositionToBoard(pos);
        return view;
    }
}
