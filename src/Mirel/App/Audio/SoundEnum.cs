namespace Mirel.App;

/// <summary>Sounds of the interface.</summary>
public enum SoundEnum
{
    OpenWindow = 13,
    CloseWindow = 14,
}
