namespace Common;

/// <summary>How a player who has no crystals comes by them.</summary>
/// <param name="Lot">What is bought, as often as it takes.</param>
internal sealed record Way(string Name, string Lot = "three")
{
    public static readonly Way[] All =
    [
        new("enough") { Purse = static price => price },
        new("one short") { Purse = static price => price - 1 },
        new("bank"),
        new("pouch", "pouch"),
        new("cauldron", "cauldron"),
        new("cart", "cart"),
        new("says no first") { SaysNoFirst = true },
        new("leaves the bank first") { LeavesBankFirst = true },
        new("counter") { IsByCounter = true },
        new("gift") { IsGift = true },
        new("calendar", "pouch") { Offer = "calendar" },
        new("crystal days") { Offer = "crystal_days" },
        new("present") { Offer = "present" },
    ];

    /// <summary>What the player has in the beginning.</summary>
    public Func<int, int> Purse { get; init; } = static _ => 0;

    public bool SaysNoFirst { get; init; }

    public bool LeavesBankFirst { get; init; }

    /// <summary>Goes to the bank by the counter that shows over the window.</summary>
    public bool IsByCounter { get; init; }

    /// <summary>Somebody gives them while the window is open.</summary>
    public bool IsGift { get; init; }

    /// <summary>Runs meanwhile, and the bank looks otherwise.</summary>
    public string? Offer { get; init; }
}
