using Engine;

namespace Gallery;

/// <summary>Every control of the interface, live. The page itself is the template gallery/interface.</summary>
internal static class InterfacePage
{
    public static void Fill(Game game) => Assets.Get<SceneObject>("gallery/interface")!.Copy();
}
