namespace Mirel.Config;

/// <summary>What belongs to this version of the game.</summary>
public static class GameConsts
{
    /// <summary>The form of the save. Older ones are brought to it.</summary>
    public const int CURRENT_SAVE_REVISION = 12;

    /// <summary>Empty for builds that no store offers.</summary>
    public static string GetCurrentStoreURL() => BuildSettings.StorePage.Length == 0 ? "" : BuildSettings.StorePage + NativeHelper.GetAndroidPackageName();
}
