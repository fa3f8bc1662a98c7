/*
 * Keeps, for each type, a list of weak references to the objects handed to Watch, so that being
 * watched does not keep an object in memory. GetDesc turns these lists into a text and drops the
 * collected entries on the way, so calling it changes what the next call tells.
 */
using System.Globalization;
using System.Text;

namespace Kernova.Utils.Reflection;

/// <summary>Watches objects without keeping them alive, and tells which of them outlive their use.</summary>
public class ReferencesMonitor
{
    private static readonly Dictionary<Type, List<WeakReference>> _watchers = [];

    /// <summary>
    /// The key is the compile-time T, not the runtime type: an object passed through a base-class
    /// variable is listed under the base class.
    /// </summary>
    public static void Watch<T>(T instance) where T : class
    {
        if (!_watchers.TryGetValue(typeof(T), out var references))
            _watchers[typeof(T)] = references = [];
        // Compares by reference, so equal but distinct objects are each watched, and one object is
        // entered once.
        if (!references.Exists(r => ReferenceEquals(r.Target, instance)))
            references.Add(new WeakReference(instance));
    }

    /// <summary>Counts by type, then the living objects. The dead are forgotten after they were told once.</summary>
    public static string GetDesc()
    {
        var text = new StringBuilder();
        var watchers = _watchers.OrderBy(w => w.Key.FullName).ToList();
        foreach (var (type, references) in watchers)
        {
            int dead = references.RemoveAll(r => !r.IsAlive);
            int alive = references.Count;
            if (alive + dead == 0)
                continue;
            text.Append(' ').Append(type.FullName);
            if (alive > 0)
                text.Append(CultureInfo.InvariantCulture, $": {alive} alive");
            if (dead > 0)
                text.Append(CultureInfo.InvariantCulture, $" ({dead} dead)");
            text.Append('\n');
        }
        foreach (var (type, references) in watchers)
        {
            if (references.Count == 0)
                continue;
            text.Append(CultureInfo.InvariantCulture, $"\n> {type.Name}\n");
            foreach (var reference in references)
            {
                // The object may be collected after the count above, so its target is fetched once
                // and tested.
                if (reference.Target is { } target)
                    text.Append(CultureInfo.InvariantCulture, $" - {target}\n");
            }
        }
        return text.ToString();
    }
}
