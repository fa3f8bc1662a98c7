/*
 * Shows a hat with cards for its possible drops and reacts when an item spawns in its cell. Init
 * sets the cell and the cards. From OnStart on, the view listens to the group of spawned items;
 * OnItemSpawned notes the time, from which OnFrame works out the glow, and starts the particles.
 */
namespace Match3.ECS.View;

/// <summary>A hat at the edge of its cell. Cards tell what can come out; each time something does, it glows.</summary>
public sealed class HatView : Component, IHatView
{
    private const float GlowTime = 0.3f;
    private const float GlowSpeed = 4;
    private const float GlowAlpha = 0.6f;
    private const float ParticlesDelay = 0.1f;
    private const int ParticlesCount = 3;

    [Authored] private List<SpriteRenderer> _cardRenderers = [];
    [Authored] private Particles _spawnParticles;
    [Authored] private SpriteRenderer _spawnGlow;
    [Authored] private Sprite _bombSprite, _rocketSprite, _frogSprite, _rainbowSprite, _coinSprite, _iceSprite, _barrelSprite;

    private Group<ItemsEntity>? _observedGroup;
    private IntVector2 _position;
    /// <summary>
    /// So far back that the hat doesn't glow before its first spawn.
    /// </summary>
    private double _lastSpawnTime = double.MinValue;
    private float _glowVisibility;

    public void Init(IntVector2 cell, HatParams hat)
    {
        _position = cell;
        _glowVisibility = 0;
        // Duplicates go after the mapping, so Coin1 and Coin3 share one card. Drops without a
        // sprite are left out.
        Sprite[] cards = [.. hat.GetAvailableDrop().Select(CardOf).OfType<Sprite>().Distinct()];
        for (int i = 0; i < _cardRenderers.Count; i++)
        {
            // Renderers beyond the last card are cleared and switched off; cards beyond the last
            // renderer aren't shown.
            _cardRenderers[i].Sprite = cards.ElementAtOrDefault(i);
            _cardRenderers[i].Owner.Active = i < cards.Length;
        }
    }

    protected override void OnStart()
    {
        _observedGroup = Contexts.sharedInstance.items.GetGroup(ItemsMatcher.Spawned);
        _observedGroup.EntityAdded += OnItemSpawned;
    }

    protected override void OnDestroyed()
    {
        // The group belongs to the shared contexts, so it would go on calling a destroyed view. It
        // is null if OnStart never ran.
        _observedGroup?.EntityAdded -= OnItemSpawned;
    }

    protected override void OnFrame()
    {
        // At speed 4 the glow is full after 0.25 s, holds until 0.3 s, then fades in another 0.25
        // s. A new spawn meanwhile makes it rise again from where it is.
        float step = Time.Delta * (Time.Now - _lastSpawnTime < GlowTime ? GlowSpeed : -GlowSpeed);
        _glowVisibility = Math.Clamp(_glowVisibility + step, 0, 1);
        _spawnGlow.Alpha = _glowVisibility * GlowAlpha;
    }

    private Sprite? CardOf(HatParams.Drop drop) => drop switch
    {
        HatParams.Drop.Coin or HatParams.Drop.Coin1 or HatParams.Drop.Coin2 or HatParams.Drop.Coin3 => _coinSprite,
        HatParams.Drop.Bomb or HatParams.Drop.Bomb_Empty => _bombSprite,
        HatParams.Drop.Rocket or HatParams.Drop.Rocket_Empty => _rocketSprite,
        HatParams.Drop.Frog or HatParams.Drop.Frog_Empty => _frogSprite,
        HatParams.Drop.Rainbow or HatParams.Drop.Rainbow_Empty => _rainbowSprite,
        HatParams.Drop.Ice or HatParams.Drop.Ice1 or HatParams.Drop.Ice2 => _iceSprite,
        HatParams.Drop.Barrel or HatParams.Drop.Barrel1 or HatParams.Drop.Barrel2 or HatParams.Drop.Barrel3 => _barrelSprite,
        _ => null,
    };

    private void OnItemSpawned(Group<ItemsEntity> group, ItemsEntity entity, int index, IComponent component)
    {
        // The event comes for items spawned anywhere on the board.
        if (!entity.hasPosition || entity.position.Value != _position)
            return;
        _lastSpawnTime = Time.Now;
        BoardSounds.Play(M3SoundEnum.HatSpawnItem);
        StartRoutine(EmitParticles());
    }

    private IEnumerator<Wait> EmitParticles()
    {
        // One particle at once and the others 0.1 s apart, so the third comes after 0.2 s.
        for (int left = ParticlesCount; left > 0; left--)
        {
            _spawnParticles.Emit(1);
            yield return Wait.Seconds(ParticlesDelay);
        }
    }
}
