using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>A window to clouds that drift behind all darkness of the board.</summary>
public sealed class DarknessView : EntityView<FrontItemsEntity>
{
    private const string Layer = "FrontItems";
    private const int Order = -40;

    [Authored] private MeshRenderer _renderer;
    [Authored] private Material _materialSource;

    public IntVector2 Position => Entity!.position.Value;

    public Material Material => _renderer.OwnMaterial;

    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        DarknessViewController.Instance?.AddToSpace(this);
        if (!Contexts.sharedInstance.state.isGameplayStarted)
            return;
        ViewFacade.GetEffect(Position, EffectType.DarknessSpawn);
        BoardSounds.Play(M3SoundEnum.DarknessBorn);
    }

    public override void DisconnectEntity()
    {
        base.DisconnectEntity();
        if (DarknessViewController.HasInstance())
            DarknessViewController.Instance.RemoveFromSpace(this);
    }

    protected override void OnCreated()
    {
        _renderer.Shape = CellShape.Mesh;
        _renderer.Texture = _materialSource.Texture;
        _renderer.Material = _materialSource;
        _renderer.SortingLayer = Layer;
        _renderer.Order = Order;
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is not DestroyingComponent)
            return;
        ViewFacade.GetEffect(Position, EffectType.DarknessDestroy);
        BoardSounds.Play(M3SoundEnum.DarknessDeath);
    }

    /// <summary>One cell, over the whole of a texture.</summary>
    private static class CellShape
    {
        public static readonly Mesh Mesh = Make();

        private static Mesh Make()
        {
            var mesh = new Mesh();
            foreach (var corner in (ReadOnlySpan<Vector2>)[new(0, 0), new(1, 0), new(1, 1), new(0, 1)])
                mesh.Add(new Vector3(corner - new Vector2(0.5f), 0), corner, Tint.White);
            mesh.CloseQuad();
            return mesh;
        }
    }
}
