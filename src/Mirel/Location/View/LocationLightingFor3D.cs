namespace Mirel.Location;

/// <summary>The sun over models. It shines once there is one on the location.</summary>
public sealed class LocationLightingFor3D : MBSingleton<LocationLightingFor3D>
{
    private Sunlight? _directionLight;

    /// <summary>A model is about to show.</summary>
    public void Process3DObject() => _directionLight = _directionLight.Alive() ?? Owner.GetOrAdd<Sunlight>();
}
