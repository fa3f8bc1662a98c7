using System.Globalization;

namespace Mirel.Economy;

public static class PriceText
{
    /// <summary>A price in money: "1 299.50", with the separator of the player's country before the decimals.</summary>
    public static string Format(decimal price)
    {
        string text = price.ToString("0.00", CultureInfo.CurrentCulture);
        int whole = text.Length - 2 - CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator.Length;
        return whole > 3 ? text.Insert(whole - 3, " ") : text;
    }

    /// <summary>Crystals and whatever else comes in large numbers: "12 500".</summary>
    public static string Of(int amount) => amount.ToString("## ### ##0", CultureInfo.InvariantCulture).Trim();
}
