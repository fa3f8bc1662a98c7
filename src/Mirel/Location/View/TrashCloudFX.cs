/*
 * Plays a sound, squeezes the object's view by a curve, calls StartDestroying on its drawable a
 * quarter of a second later and lays a puff over it. The caller gets the seconds to wait before it
 * removes the object, 0 when nothing is shown.
 */
using Kernova.Isometry;

namespace Mirel.Location;

/// <summary>Makes an object vanish in a puff.</summary>
public static class TrashCloudFX
{
    private const string RESOURCE_NAME = "Animation/TrashCloud/TrashCloud";
    private const float CloudSeconds = 1;
    private const float FadeAfter = 0.25f;

    /// <summary>It swells, then it is gone.</summary>
    private static readonly Curve _scaleCurve = new(new CurveKey(0, 1), new CurveKey(1 / 3f, 1.1f), new CurveKey(0.5f, 0));

    /// <returns>The seconds after which the object may go.</returns>
    public static float ApplyTo(LocationObject? obj)
    {
        if (obj?.SceneObject is not { } view || InterfaceNeighbours.Debug.IsWorldHurried)
            return 0;
        AudioManager.PlaySound(SoundEnum.Clean);
        Loom.QueueOnMainThread(Shrink(view));
        Tween.Delay(FadeAfter, view).Then(() => obj.Drawable.StartDestroying());
        if (Assets.Get<SceneObject>(RESOURCE_NAME) is { } template)
        {
            var cloud = template.Copy(view.Parent);
            cloud.Position = new Vector3(obj.GetWorldCenter() - new Vector2(0, Iso.CellY * 0.5f), view.Position.Z - 0.5f);
            // Grows with the root of the longer side: a thing 4 cells long gets a cloud of scale
            // 2, not 4.
            cloud.LocalScale = new Vector3(MathF.Sqrt(Math.Max(obj.Size.X, obj.Size.Y)));
            cloud.Destroy(CloudSeconds);
        }
        return CloudSeconds;
    }

    private static IEnumerator<Wait> Shrink(SceneObject view)
    {
        // Ends only with the view itself, not at the curve's last key of 0.5, so the scale is set
        // each frame until the object is gone.
        for (double start = Time.Now; view.IsAlive();)
        {
            float scale = _scaleCurve.At((float)(Time.Now - start));
            view.LocalScale = new Vector3(scale, scale, 1);
            yield return Wait.NextFrame;
        }
    }
}
