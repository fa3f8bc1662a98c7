namespace Offers;

/// <summary>
/// The day of a gift. Days count on from the one whose gift was taken last, so that neither a flight nor a change of the clocks
/// brings one more or one less.
/// </summary>
/// <param name="Gift">From 1; 0 is the time before the first day.</param>
/// <param name="Begin">In Unix seconds.</param>
public readonly record struct GiftDay(int Gift, int Begin)
{
    /// <param name="most">Later days are not counted.</param>
    public GiftDay FindToday(LocalDay days, int now, int most)
    {
        var today = this;
        for (var next = FindNext(days); now >= next.Begin && today.Gift < most; next = today.FindNext(days))
            today = next;
        return today;
    }

    public GiftDay FindNext(LocalDay days) => new(Gift + 1, Gift == 0 ? days.NextStart(Begin - 1) : days.EndOf(Begin));
}
