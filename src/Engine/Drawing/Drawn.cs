namespace Engine;

/// <summary>A graphic at its place in the frame's order.</summary>
/// <param name="Camera">Whose picture it is in; null for what lies over all cameras.</param>
/// <param name="Unit">The innermost unit it belongs to.</param>
public readonly record struct Drawn(Graphic Graphic, Camera? Camera, DrawUnit? Unit, int Scope);
