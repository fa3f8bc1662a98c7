using Initialization;

namespace Kernova.Saves;

public sealed class SaveSessionInfo : Inst<SaveSessionInfo>
{
    private static bool? _isFirstSession;

    /// <summary>The game started without a save.</summary>
    public static bool IsFirstSession
    {
        get => _isFirstSession ?? throw new InitializationException("Initialization error: session info not available yet. Must try load save at first.");
        internal set => _isFirstSession = value;
    }
}
