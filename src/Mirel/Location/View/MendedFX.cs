namespace Mirel.Location;

/// <summary>
/// An object for which nothing is left to do: what was broken ducks into a puff, and the whole thing hops out of it and
/// glitters. It is in its new state all the while.
/// </summary>
public static class MendedFX
{
    /// <summary>The puff is thick after these seconds, and hides the change.</summary>
    public const float HiddenAfter = 0.15f;

    private const string RESOURCE_NAME = "Animation/Mended/Mended";
    private const string Puff = "Animation/Mended/Puff";
    private const string Sound = "mended";
    private const float Seconds = 1.5f;

    /// <summary>Of things for which the puff is made.</summary>
    private const float PuffSize = 130;

    private static readonly Curve Duck = new(new CurveKey(0, 1), new CurveKey(0.09f, 0.96f), new CurveKey(HiddenAfter, 0.96f));
    private static readonly Curve Hop = new(new CurveKey(0, 0.94f), new CurveKey(0.12f, 1.12f), new CurveKey(0.28f, 0.96f), new CurveKey(0.42f, 1));

    /// <param name="obj">It still looks as it did before: see <see cref="LocationObject.ShowState"/>.</param>
    /// <param name="isBuilt">Else it changes at once: lamps are lit without a puff.</param>
    public static void ApplyTo(LocationObject obj, bool isBuilt)
    {
        if (obj.SceneObject is null || InterfaceNeighbours.Debug.IsWorldHurried)
            obj.ShowState();
        else
            Loom.QueueOnMainThread(Change(obj, isBuilt));
    }

    private static IEnumerator<Wait> Change(LocationObject obj, bool isBuilt)
    {
        var picture = obj.GetPictureBounds();
        if (isBuilt)
            Show(Puff, obj, picture.Center, Math.Clamp(MathF.Sqrt(picture.Width * picture.Height) / PuffSize, 0.6f, 2.5f));
        for (double start = Time.Now; isBuilt && obj.SceneObject is not null && Time.Now - start < HiddenAfter;)
        {
            Stretch(obj, Duck, start);
            yield return Wait.NextFrame;
        }
        if (obj.IsDestroyed)
            yield break;
        obj.ShowState();
        if (obj.Drawable.PictureBounds is { Width: > 0 } mended)
            picture = mended;
        Show(RESOURCE_NAME, obj, picture.Center, 1);
        AudioManager.GetInstance()?.PlaySound(Sound);
        for (double start = Time.Now; obj.SceneObject is not null && Time.Now - start < Seconds;)
        {
            Stretch(obj, Hop, start);
            yield return Wait.NextFrame;
        }
    }

    private static void Stretch(LocationObject obj, Curve curve, double start)
    {
        float height = curve.At((float)(Time.Now - start));
        obj.Drawable.Stretch(new Vector2(2 - height, height));
    }

    private static void Show(string name, LocationObject obj, Vector2 place, float scale)
    {
        if (obj.SceneObject is not { } view || Assets.Get<SceneObject>(name) is not { } template)
            return;
        var effect = template.Copy(view.Parent);
        effect.Position = new Vector3(place, ObjectsZSorter.LOCATION_UI_Z);
        effect.LocalScale = new Vector3(scale, scale, 1);
        effect.Destroy(Seconds);
    }
}
