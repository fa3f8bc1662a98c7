/*
 * Names the developers' tools, from clearing a cell to placing pieces; BoardM3ActionButton picks
 * icon and label by these values.
 */
namespace Match3.ECS.Components.Reactions;

/// <summary>What developers can do to a cell.</summary>
public enum DevBoardAction
{
    None = 0,
    Destroy = 1,
    SpawnGemHeart = 2,
    SpawnGemLeaf = 3,
    SpawnGemWater = 4,
    SpawnGemFire = 5,
    SpawnGemAir = 6,
    SpawnGemEarth = 7,
    SpawnBomb = 8,
    SpawnRocketH = 9,
    SpawnRocketV = 10,
    SpawnRainbow = 11,
    SpawnFrog = 12,
    SpawnBox = 13,
    Explode = 14,
}
