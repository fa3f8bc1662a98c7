using System.Collections;

namespace Mirel.Services;

/// <summary>Keeps the most important ones of each day. First come those without a limit, then day by day.</summary>
/// <param name="limit">The most for one day.</param>
public sealed class PrioritizedNotificationsList(int limit, DateTime now) : IEnumerable<TokenCachedNotification>
{
    private readonly long _nowTicks = now.Ticks;
    private readonly List<TokenCachedNotification> _unlimitedCache = [];
    private readonly OrderedDictionary<int, List<TokenCachedNotification>> _prioritizedCache = [];

    public void AddNotificationWithPriority(TokenCachedNotification notification)
    {
        if (notification.IsUnlimited)
        {
            _unlimitedCache.Add(notification);
            return;
        }
        var day = ListByDay((int)((notification.Ticks - _nowTicks) / TimeSpan.TicksPerDay));
        if (day.Count >= limit)
        {
            int lower = day.FindIndex(other => other.Priority < notification.Priority);
            if (lower < 0)
                return;
            day.RemoveAt(lower);
        }
        day.Add(notification);
    }

    /// <param name="day">0 for the next 24 hours.</param>
    public List<TokenCachedNotification> ListByDay(int day)
    {
        if (!_prioritizedCache.TryGetValue(day, out var list))
            _prioritizedCache.Add(day, list = []);
        return list;
    }

    public IEnumerator<TokenCachedNotification> GetEnumerator() =>
        _unlimitedCache.Concat(_prioritizedCache.Values.SelectMany(static day => day)).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
