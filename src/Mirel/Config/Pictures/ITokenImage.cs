namespace Mirel.Config;

/// <summary>Names a picture, wherever it comes from.</summary>
public interface ITokenImage
{
    string GetName();

    /// <summary>"icon/coin".</summary>
    string GetPath();

    /// <summary>Where it is downloaded.</summary>
    string GetUrl();

    /// <summary>"icon_coin".</summary>
    string GetVisualTokenName();

    bool IsNeedCacheToDisk();

    /// <summary>A missing picture is no error.</summary>
    bool CanBeAbsent { get; }
}
