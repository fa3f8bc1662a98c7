/*
 * Plays appearance animations in an endless loop, for viewing. Fill puts the interface and the
 * page's scene into the game, and OnStart starts the routine ShowAgain. Each round refills two
 * rows of icons, sets off the single animators and the star, waits, hides what can be hidden and
 * begins again. The row animators receive their icons as PoppingIcon components, which stay at
 * scale zero until their Animate is called.
 */
using System.Numerics;
using Kernova.UI;
using UI;
using Start = Kernova.UI.FlyingUIItem.FlyingItemAnimationType;

namespace Gallery;

/// <summary>Every animator that brings something on screen, and the small ones that keep it moving.</summary>
internal sealed class AppearingPage : Component
{
    /// <summary>
    /// Real seconds of a round: Round - 1 = 3 with everything shown, then 1 with the hideable parts
    /// away, so it must stay above 1.
    /// </summary>
    private const float Round = 4;

    private static readonly string[] Icons = ["coin", "crystal", "energy", "life", "trophy"];

    public static void Fill(Game game)
    {
        game.Scenes.Keep(Assets.Get<SceneObject>("interface")!.Copy());
        Assets.Get<SceneObject>("gallery/appearing")!.Copy().Add<AppearingPage>();
    }

    protected override void OnStart() => StartRoutine(ShowAgain());

    private IEnumerator<Wait> ShowAgain()
    {
        for (var start = Start.DropStar; ;)
        {
            ShowRow(Part<AppearWithTweenEffectAnimator>("Growing"));
            ShowRow(Part<FlyFromPointAndAppearAnimator>("Hit"));
            Part<AnimatedCheckMark>("Box").Animate(null);
            Part<ShowWithAlpha>("Faded").Show();
            Part<ShowAnimator>("Shown").Show();
            Part<UIScaleBounce>("Bounced").Impulse();
            Owner.Find("Grown")!.Active = true;
            Part<FlyingUIItem>("Star").Init(new Vector2(-350, -220), new Vector2(0, 60), new Vector2(350, -220), Tell, rotationSpeed: 360, duration: 2, startAnimation: start);
            // Alternates the star's entrance: DropStar in rounds 1, 3 and 5, ScaleStar in rounds
            // 2, 4 and 6.
            start = start == Start.DropStar ? Start.ScaleStar : Start.DropStar;
            yield return Wait.RealSeconds(Round - 1);
            Part<ShowWithAlpha>("Faded").Hide();
            Part<ShowAnimator>("Shown").Hide();
            Owner.Find("Grown")!.Active = false;
            yield return Wait.RealSeconds(1);
        }
    }

    private static void Tell(bool hasArrived) =>
        InterfaceController.ShowErrorMessage(hasArrived ? "It has landed!" : "It was called back", new Vector3(350, -200, 0));

    private void ShowRow(AbstractAppearAnimator animator)
    {
        // Without this, each round would add five more icons to those of the round before.
        animator.Owner.DestroyChildren();
        var icons = Icons.Select(name =>
        {
            var image = new SceneObject(name, animator.Owner).Add<Image>();
            (image.Sprite, image.KeepsAspect, image.Owner.Area!.Size) = (Assets.Get<Sprite>($"icons/{name}"), true, new Vector2(80));
            return image.Owner.Add<PoppingIcon>();
        }).ToList();
        animator.Init(icons);
        animator.Animate(null);
    }

    /// <summary>
    /// The scene must hold an object of this name with this component; the "!" only silences the
    /// compiler and checks nothing.
    /// </summary>
    private T Part<T>(string name) where T : Component => Owner.Find(name)!.Get<T>()!;
}

/// <summary>Invisible until it is told to appear.</summary>
internal sealed class PoppingIcon : Component, IAppearingItem
{
    public void Animate(Action? callBack) => Tween.Scale(Owner, 1, 0.3f).Ease(Ease.OutBack).Then(() => callBack?.Invoke());

    protected override void OnCreated() => Owner.LocalScale = Vector3.Zero;
}
