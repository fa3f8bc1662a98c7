namespace Match3.Hud;

/// <summary>Places of the board as the interface sees them, in every shape of the window. Cells count from 0, downwards.</summary>
public static class BoardPlaces
{
    /// <summary>Of a cell, in units of the interface.</summary>
    public static float CellSize => (Of(new IntVector2(1, 0)) - Of(IntVector2.Zero)).X;

    public static Vector2 Of(IntVector2 cell) => Of((Vector2)cell);

    public static Vector2 Of(Vector2 cell) => ToInterface(UIBorder.Instance!.BoardPositionToWorld(cell));

    public static Vector2 ToInterface(Vector3 world) =>
        FromScreen(Camera.Main!.WorldToScreen(world).AsVector2());

    /// <param name="pixel">As touches are.</param>
    public static Vector2 FromScreen(Vector2 pixel) => InterfaceController.Instance.InterfaceCamera!.ScreenToWorld(new Vector3(pixel, 0)).AsVector2();

    /// <summary>In pixels, as touches are.</summary>
    public static Vector2 ToScreen(Vector2 place) => InterfaceController.Instance.InterfaceCamera!.WorldToScreen(new Vector3(place, 0)).AsVector2();

    public static Vector2 ToScreen(IntVector2 cell) => Camera.Main!.WorldToScreen(ViewFacade.PositionToWorld(cell)).AsVector2();
}
