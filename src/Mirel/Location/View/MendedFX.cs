namespace Mirel.Location;

/// <summary>Celebrates an object for which nothing is left to do: it hops and glitters.</summary>
public static class MendedFX
{
    private const string RESOURCE_NAME = "Animation/Mended/Mended";
    private const string Sound = "mended";
    private const float Seconds = 1.5f;

    private static readonly Curve Hop = new(new CurveKey(0, 1), new CurveKey(0.12f, 1.1f), new CurveKey(0.28f, 0.96f), new CurveKey(0.42f, 1));

    public static void ApplyTo(LocationObject obj)
    {
        if (obj.SceneObject is not { } view || Neighbours.Debug.IsWorldHurried || Assets.Get<SceneObject>(RESOURCE_NAME) is not { } template)
            return;
        var glitter = template.Copy(view.Parent);
        var middle = Vector2.Lerp(obj.GetWorldCenter(), obj.GetBubblePosition().AsVector2(), 0.5f);
        glitter.Position = new Vector3(middle, ObjectsZSorter.LOCATION_UI_Z);
        glitter.Destroy(Seconds);
        AudioManager.GetInstance()?.PlaySound(Sound);
        Loom.QueueOnMainThread(Jump(view));
    }

    private static IEnumerator<Wait> Jump(SceneObject view)
    {
        for (double start = Time.Now; view.IsAlive() && Time.Now - start < Seconds;)
        {
            float scale = Hop.At((float)(Time.Now - start));
            view.LocalScale = new Vector3(2 - scale, scale, 1);
            yield return Wait.NextFrame;
        }
    }
}
