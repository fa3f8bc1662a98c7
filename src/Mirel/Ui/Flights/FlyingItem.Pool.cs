/*
 * Keeps idle icons on one static stack for the whole program. Create takes one with PopOrCreate,
 * and Remove gives it back through Push unless the item sits on a caller's own object. An item is
 * deactivated on its return, but its place, scale and rotation are reset when it is next taken.
 */
namespace UI.Drop;

/// <summary>Icons are used again and again.</summary>
public sealed partial class FlyingItem
{
    private const int WarmItems = 15;

    private static readonly Stack<FlyingItem> CachedItemsPool = new();

    /// <summary>Makes some icons ahead.</summary>
    public static void WarmUp()
    {
        for (int i = 0; i < WarmItems; i++)
            Push(CreatePooled());
    }

    public static void Push(FlyingItem item)
    {
        item.Get<SpriteReference>()?.Forget();
        item.Owner.Active = false;
        CachedItemsPool.Push(item);
    }

    private static FlyingItem PopOrCreate(SceneObject? layer)
    {
        FlyingItem? pooled;
        while (CachedItemsPool.TryPop(out pooled) && !pooled.IsAlive())
        {
            // It belonged to an interface that is gone.
        }
        // After the loop this is either a living item or null from an empty stack.
        var item = pooled.Alive() ?? CreatePooled();
        var owner = item.Owner;
        if (layer.Alive() is { } chosen)
            owner.SetParent(chosen);
        else
            InterfaceController.Instance.AddFlyingObject(owner);
        owner.Active = true;
        owner.Name = "flying_item";
        owner.Position = Vector3.Zero;
        owner.LocalScale = Vector3.One;
        owner.LocalRotation = Quaternion.Identity;
        // Stays off until SetupIcon has a new picture, so that Step can't show the one from the
        // last flight.
        item._useVisual = false;
        item.HideVisual();
        return item;
    }

    private static FlyingItem CreatePooled()
    {
        var owner = new SceneObject("flying_item");
        owner.Add<Area>();
        InterfaceController.Instance.AddFlyingObject(owner);
        return owner.Add<FlyingItem>();
    }
}
