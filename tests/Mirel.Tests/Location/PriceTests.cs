using System.Numerics;
using Mirel.Tests.Crafting;

namespace Mirel.Tests.Location;

/// <summary>Each bench in the theatre asks for energy, wood and cloth.</summary>
public sealed class PriceTests : IDisposable
{
    private readonly CraftingPlace _place = new("ml_1_08_dramatist");

    public void Dispose() => _place.Dispose();

    [Fact]
    public void Prices_that_open_by_themselves_cover_neither_each_other_nor_signs()
    {
        Open();
        foreach (int x in new[] { 7, 9, 11, 13 })
        {
            LocationController.Current!.Avatar.GetAvatarObject()!.SetPosition(new(x, 14));
            _place.Step(3);
            var prices = Game.Current.Scenes.FindAll<EnergyBubble>();
            IBubble[] open = [.. prices, .. Game.Current.Scenes.FindAll<TipBubble>()];
            Assert.NotEmpty(prices);
            Assert.All(prices, price => Assert.DoesNotContain(open, other => other != price && other.Place.Overlaps(price.Place)));
        }
    }

    /// <summary>Below the counters, where prices come down.</summary>
    [Fact]
    public void Of_two_prices_that_the_edge_of_the_view_brings_together_one_goes_until_there_is_room_again()
    {
        Open();
        Assets.Get<SceneObject>("Location/View")!.Copy();
        var avatar = LocationController.Current!.Avatar.GetAvatarObject()!;
        int covered = 0;
        foreach (var (x, y, below) in new[] { (7, 8, 0), (8, 19, 150), (6, 13, 200) })
        {
            avatar.SetPosition(new(x, y));
            var prices = See(0);
            var left = See(below);
            Assert.NotEmpty(left);
            Assert.All(left, price => Assert.DoesNotContain(left, other => other != price && other.Place.Overlaps(price.Place)));
            var gone = prices.Except(left).ToList();
            Assert.DoesNotContain(gone, static price => LocationNeighbours.Bubbles.IsSeen(LocationController.Current!.Objects.First(obj => obj.SceneObject == price.Owner.Parent)));
            covered += gone.Count;
            Assert.Equal(prices, See(0));
        }
        Assert.True(covered > 0);

        List<EnergyBubble> See(int below)
        {
            CameraController.Instance!.SetCameraPositionImmediately(avatar.SceneObject!.Position.AsVector2() - new Vector2(0, below));
            _place.Step(3);
            return Game.Current.Scenes.FindAll<EnergyBubble>().FindAll(static price => price.Owner.LocalScale.X > 0.5f);
        }
    }

    private void Open()
    {
        var bubbles = new ObjectBubbles();
        (LocationNeighbours.Bubbles, LocationNeighbours.Energy) = (bubbles, new RevealEnergyByAvatar(bubbles));
        _place.Reopen();
        PanelsVisiblityManager.Instance.ShowMainUI();
    }
}
