namespace Mirel.App;

/// <summary>Keeps a picture that is drawn for a view of a certain height as large as the view.</summary>
public sealed class SkyFit : Component
{
    /// <summary>Height of the picture in its own units.</summary>
    [Authored] private float _height = 720;

    protected override void OnFrame()
    {
        if (Camera.Main.Alive() is { } camera)
            Owner.LocalScale = new Vector3(new Vector2(camera.HalfHeight * 2 / _height), 1);
    }
}
