namespace Kernova.Social;

/// <summary>Social networks; stored by number.</summary>
public enum SocialType
{
    Null = 0,
    FB = 1,
    VK = 2,
}
