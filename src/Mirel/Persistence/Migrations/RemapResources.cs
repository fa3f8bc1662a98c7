namespace UI.Setup.Changes;

/// <summary>Some of the player's things are others now.</summary>
public sealed class RemapResources(TokenMigrationMessage message) : AbstractWindow
{
    public TokenMigrationMessage Message { get; } = message;

    public static RemapResources Create(TokenMigrationMessage message) => new(message);
}
