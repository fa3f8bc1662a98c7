using System.Globalization;
using System.Runtime.CompilerServices;

/// <summary>Numbers and dates are written alike on every machine. Tests about other cultures set their own.</summary>
internal static class OneCulture
{
    [ModuleInitializer]
    internal static void Begin()
    {
        var culture = CultureInfo.GetCultureInfo("en-US");
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = culture;
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = culture;
    }
}
