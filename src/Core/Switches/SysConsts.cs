namespace Kernova;

public enum Store
{
    AppStore,
    GooglePlay,
    Amazon,
    Other,
}

/// <summary>What kind of build and run this is.</summary>
public class SysConsts
{
    /// <summary>Of the checksum files beside downloaded packs.</summary>
    public const string CRC_EXTENTION = ".crc";

    public static bool IsEditor => false;

    /// <summary>The game was started with <c>--debug</c>.</summary>
    public static bool IsDebug { get; } = CommandLine.Has("--debug");

    public static bool IsIOS => false;

    public static bool IsAndroid => true;

    public static bool IsAmazon => false;

    public static Store CurrentStore => Store.GooglePlay;
}
