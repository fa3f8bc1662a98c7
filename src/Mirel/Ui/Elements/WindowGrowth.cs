namespace Kernova.UI;

/// <summary>On high screens a unit of the interface is small. There windows grow, as far as they have room.</summary>
internal static class WindowGrowth
{
    private const float Most = 1.5f;

    /// <summary>Next to the edges of the screen, in units.</summary>
    private const float Margin = 12;

    /// <summary>1 on screens that are wider than high.</summary>
    public static float Wish => Math.Clamp(MathF.Sqrt(InterfaceCamera.ScreenSize.Y / InterfaceCamera.Reference.Y), 1, Most);

    /// <param name="content">All of the window but its backdrop.</param>
    /// <param name="screen">What the window can use.</param>
    public static float Find(SceneObject content, Rect screen)
    {
        float growth = Wish;
        if (growth == 1)
            return 1;
        content.Area?.LayOut();
        var (middle, scale) = (content.Position.AsVector2(), content.WorldScale.X);
        Visit(content);
        return Math.Max(growth, 1);

        void Visit(SceneObject part)
        {
            if (!part.Active)
                return;
            // What only shines may reach beyond the screen.
            if (part.Get<Graphic>() is { CatchesTouches: true } && part.Area is { } area)
                Fit(area.WorldRect);
            // What scrolls is cut off at its window.
            if (part.Get<Mask>() is not null)
                return;
            foreach (var child in part.Children)
                Visit(child);
        }

        void Fit(Rect part)
        {
            Limit(middle.X - part.X, middle.X - screen.X);
            Limit(middle.Y - part.Y, middle.Y - screen.Y);
            Limit(part.Right - middle.X, screen.Right - middle.X);
            Limit(part.Top - middle.Y, screen.Top - middle.Y);
        }

        void Limit(float reach, float room)
        {
            if (reach > 0)
                growth = Math.Min(growth, (room - Margin) / (reach / scale));
        }
    }
}
