namespace Offers;

/// <summary>
/// The day of a gift. Days count on from the one whose gift was taken last, so that neither a flight nor a change of the clocks
/// brings one more or one less.
/// </summary>
/// <param name="Gift">From 1; 0 is the time before the first day.</param>
/// <param name="Begin">In Unix seconds.</param>
public readonly record struct GiftDay(int Gift, int Begin)
{
    /// <summary>When the next one begins.</summary>
    public int FindEnd(LocalDay days) => Gift == 0 ? days.NextStart(Begin - 1) : days.EndOf(Begin);

    /// <param name="most">Later days are not counted.</param>
    public GiftDay FindToday(LocalDay days, int now, int most)
    {
        var today = this;
        for (int end = FindEnd(days); now >= end && today.Gift < most; end = today.FindEnd(days))
            today = new GiftDay(today.Gift + 1, end);
        return today;
    }
}
