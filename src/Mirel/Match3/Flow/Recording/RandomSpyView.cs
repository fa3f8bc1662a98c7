namespace Match3.ECS;

/// <summary>Keeps a spy on the object whose board it watches.</summary>
public sealed class RandomSpyView : Component
{
    private readonly RandomProviderSpy _spy = new();

    public static RandomProviderSpy CreateOnObject(SceneObject owner) => owner.Add<RandomSpyView>()._spy;
}
