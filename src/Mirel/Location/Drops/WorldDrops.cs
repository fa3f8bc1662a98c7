namespace UI.Drop;

/// <summary>What the player wins pops out at the avatar and flies to its counter.</summary>
public sealed class WorldDrops : IWorldDrops
{
    public void Show(string item, int value) => Drops.Show(item, value);
}

public static partial class Drops
{
    /// <summary>Before all objects, behind their bubbles.</summary>
    private const float DropZ = ObjectsZSorter.FLYING_DROP_Z;

    private const float AnimatedDropZ = -100;

    /// <summary>Where a counter of the interface lies in the place; null while it does not show.</summary>
    public static Vector3? FindInWorld(IDropTarget? counter)
    {
        if (counter?.GetDropPosition() is not { } place
            || InterfaceController.Instance.InterfaceCamera is not { } screen
            || Camera.Main.Alive() is not { } world)
            return null;
        var pixel = screen.WorldToScreen(new Vector3(place, 0));
        return world.ScreenToWorld(new Vector2(pixel.X, pixel.Y));
    }

    /// <summary>The item has been credited already.</summary>
    public static void Show(string item, int amount)
    {
        if (InterfaceNeighbours.Course.IsSkippingNow)
            return;
        var (icons, defaultIcon) = DropIconsPacks.GetPackIcons(item, amount);
        if (icons.Count == 0)
        {
            Log.Error($"Drops: can't find icon for {amount} of '{item}'");
            return;
        }
        var (start, target, size) = (GetStartPosition(), GetDropTarget(item), GetIconSize(item));
        bool isCounted = false;
        foreach (string icon in icons)
        {
            if (DropPool.Instance.GetObject() is not { } drop)
            {
                Log.Error("Drops: DropPool is out of items");
                return;
            }
            drop.Init(start, target, icon, size, defaultIcon, item, isCounted ? 0 : amount);
            isCounted = true;
        }
    }

    /// <summary>A single thing comes out of an object and is gone.</summary>
    /// <param name="source">Null for the avatar.</param>
    public static void ShowAnimated(string item, LocationObject? source, Vector2? offset)
    {
        var (icons, defaultIcon) = DropIconsPacks.GetPackIcons(item, 1);
        if (icons.Count == 0)
            Log.Error("Drops: can't find icon Id");
        else
            DropPool.Instance.GetAnimatedObject().Enqueue(defaultIcon, GetAnimatedPosition(source, offset ?? default));
    }

    public static Vector3 GetStartPosition() =>
        (LocationController.Current?.Avatar.GetAvatarObject()?.SceneObject?.Position ?? default) with { Z = DropZ };

    private static Vector3 GetAnimatedPosition(LocationObject? source, Vector2 offset)
    {
        source ??= LocationController.Current?.Avatar.GetAvatarObject();
        var place = source?.SceneObject is { } view
            ? view.Position + new Vector3(0, source.Drawable.GetRenderersMaxHeight(), 0)
            : Camera.Main.Alive()?.Owner.Position ?? default;
        return new Vector3(place.X + offset.X, place.Y + offset.Y, AnimatedDropZ);
    }
}
