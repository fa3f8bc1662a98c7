/*
 * Plays levels by itself and compares what is on screen with what the entities say. Show gives
 * each level a game of its own, and Play alternates between waiting for rest, checking the resting
 * board and making a move. Step advances the game frame by frame and has Watch compare each item
 * with its last sight, which catches jumps, while CheckRest looks at the whole board once it is
 * still. All findings go through Tell, which counts them and puts the current level and turn in
 * front.
 */
using System.Numerics;
using Entities;
using Match3;
using Match3.ECS.Extensions;
using Match3.Infrastructure;
using Match3.Infrastructure.View;
using Newtonsoft.Json;

namespace Gallery;

/// <summary>
/// Plays levels with all their views, though without a window, and tells what a player would see go wrong: things that jump, and
/// what is missing, pale, askew or left over when the board rests. `looks 30 79`, or all levels. `looks mixed 200` takes mixtures of all elements.
/// </summary>
internal static class LooksPage
{
    private const int Turns = 14;
    private const int LongestTurn = 4000;
    /// <summary>
    /// So many calm frames in a row count as rest. A single restless one starts the count again.
    /// </summary>
    private const int FramesOfRest = 200;
    private const int HastyInputs = 12;
    private const float LongestStep = 0.75f;

    /// <summary>They belong to the board as a whole.</summary>
    private static readonly string[] Lasting = ["GemBursts", "DarknessRim", "SludgeRim", "AmberSeam", "GateFrame"];

    /// <summary>The rules never let an item fall further in a tick.</summary>
    private const float LongestFall = 1.1f;

    /// <summary>
    /// What each item looked like in the frame before. Play empties it for every level, since the
    /// entities of the last one mean nothing in the next.
    /// </summary>
    private static readonly Dictionary<ItemsEntity, Sight> Last = [];
    private static string _where = "";
    private static int _faults;

    public static void Show(string[] names)
    {
        int mixtures = names is ["mixed", var count] ? int.Parse(count) : 0;
        // Whatever the engine logs above plain information is counted as a fault too. It is hooked
        // up once, before the first game, and so serves all levels.
        EngineLog.Written += static entry =>
        {
            if (entry.Kind != LogKind.Info)
                Tell(entry.Text);
        };
        // With "mixed" the numbers are seeds from 0 on, otherwise they are names of levels, and
        // without arguments all numbered levels are taken.
        int[] numbers = mixtures > 0 ? [.. Enumerable.Range(0, mixtures)] : names.Length > 0 ? [.. names.Select(int.Parse)] : NumberedLevels.All;
        foreach (int number in numbers)
        {
            using var game = new Game();
            Play(mixtures > 0 ? MixedLevel.MakeRecord(number) : Read(number), number);
        }
        Console.WriteLine($"{_faults} faults in {numbers.Length} levels");
    }

    private static JConfigTiledLevel Read(int number) =>
        JsonConvert.DeserializeObject<JConfigTiledLevel>(File.ReadAllText(SourceTree.Path($"content/configs/match3/levels/{number}.json")))!;

    private static void Play(JConfigTiledLevel record, int number)
    {
        // Seeded with the number of the level, so the hasty drags are the same in each run and a
        // fault can be seen again.
        var random = new Random(number);
        var level = new LevelOnScreen(record, number);
        var contexts = level.Contexts;
        Last.Clear();
        for (int turn = 0; turn < Turns && !contexts.state.isTargetsReached; turn++)
        {
            _where = $"Level {number}, turn {turn}";
            Rest(contexts);
            // Input that is still blocked after the wait means that no further move can be made,
            // so the level ends here without a check.
            if (contexts.input.IsBlocked())
                break;
            CheckRest(contexts);
            Move(level);
            // Only odd turns are hasty: 12 random drags with 6 frames between them, so they hit a
            // board that is still moving. Even turns let the move play out undisturbed.
            for (int i = 0; turn % 2 == 1 && i < HastyInputs; i++)
            {
                var cell = new IntVector2(random.Next(contexts.board.board.Width), random.Next(contexts.board.board.Height));
                contexts.input.CreateDrag(cell, (Direction4)IntVector2.SideDirections[random.Next(4)]);
                Step(contexts, frames: 6);
            }
        }
        level.Close();
    }

    private static void Move(LevelOnScreen level)
    {
        if (MoveAdviser.Find(level.Contexts) is not var (from, to))
            return;
        // Two equal cells stand for a tap instead of a drag, and it takes two taps on the cell.
        if (from != to)
        {
            level.Drag(from, to);
            return;
        }
        level.Tap(from);
        level.Tap(from);
    }

    /// <summary>A board without moves is shuffled when it has come to rest. Now and then a wind blows over others.</summary>
    private static void Rest(Contexts contexts)
    {
        // Gives up after 4000 frames, so a board that never settles can't hang the run. The caller
        // then goes on with the board as it is.
        for (int frame = 0, calm = 0; frame < LongestTurn && calm < FramesOfRest; frame++)
        {
            Step(contexts, frames: 1);
            calm = contexts.IsBoardCalmed() && !contexts.input.IsBlocked() && !HasWind() ? calm + 1 : 0;
        }
    }

    private static bool HasWind()
    {
        foreach (var child in ViewFacade.Elements.Children)
        {
            if (child is { Active: true, Name: "GravityReveal" })
                return true;
        }
        return false;
    }

    private static void Step(Contexts contexts, int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            Game.Current.Step();
            // Watching after every single frame matters: the limits for a jump are distances per
            // frame, and skipped frames would add up to false faults.
            foreach (var item in contexts.items.Entities)
                Watch(item);
        }
    }

    private static void Watch(ItemsEntity item)
    {
        if (!item.hasView || item.view.SceneObject.Alive() is not { } view)
        {
            // An item without a living view loses its last sight, so a view that comes later isn't
            // compared with a stale place.
            Last.Remove(item);
            return;
        }
        var place = view.LocalPosition with { Z = 0 };
        var way = Vector3.Zero;
        // A first sight or an exchanged view has nothing to be compared with, and its way stays
        // zero.
        if (Last.TryGetValue(item, out var last) && last.View == view)
        {
            way = place - last.Place;
            // The limit depends on whether the item was falling in the frame before: 0.9 cells
            // pass in a fall, but are a jump otherwise. Portals move items by any distance and are
            // exempt.
            if (way.Length() > (last.Falls ? LongestFall : LongestStep) && !item.hasTeleporting && !IsPortalNear(last.Place))
                Tell($"{item} jumps from {last.Place} to {place}");
            // The item fell a frame ago and has stopped now, so its view should be about where its
            // cell is. More than 0.75 away means that the fall was cut short.
            if (last.Falls && !item.hasMoving && Vector3.Distance(ViewFacade.PositionToBoard(item.position.Value), place) is > LongestStep and var rest)
                Tell($"{item} has {rest:0.00} cells left to fall when it lies in its cell");
            // Needs two frames: down in the last and up in this one. That is why the way is stored
            // along with the place.
            if (item is { isMatched: true, hasDestroying: true } && last.Way.Y < -0.01f && way.Y > 0.05f)
                Tell($"{item} springs back up by {way.Y:0.00} before it is drawn into a booster");
        }
        Last[item] = new Sight(view, place, way, item is { isFalling: true, hasMoving: true });
    }

    private static bool IsPortalNear(Vector3 place) => Contexts.sharedInstance.board.GetGroup(BoardMatcher.PortalTo)
        .Any(portal => Vector3.Distance(ViewFacade.PositionToBoard(portal.position.Value), place) < 1.5f);

    private static void CheckRest(Contexts contexts)
    {
        var views = new HashSet<SceneObject>();
        foreach (var item in contexts.items.Entities)
        {
            // An item under a cover of a kind that hides it may lack a view. If it has one, that
            // view is still checked for its place.
            bool isHidden = item.isCovered && contexts.frontItems.GetItemIn(item.position.Value)?.Kind is { HidesItem: true };
            // Of a cauldron only the main part has to be seen, the other parts may go without a
            // view.
            bool isSeen = !isHidden && item is not { hasCauldron: true, cauldron.IsMainPart: false };
            Check(item, item.position.Value, item.hasView ? item.view.SceneObject : null, isSeen, isWhole: !item.isCovered && !item.hasIced);
        }
        foreach (var cover in contexts.frontItems.Entities)
            Check(cover, cover.position.Value, cover.hasView ? cover.view.SceneObject : null, isSeen: true, isWhole: true);
        foreach (var ground in contexts.backItems.Entities)
            Check(ground, ground.position.Value, ground.hasView ? ground.view.SceneObject : null, isSeen: true, isWhole: false);
        // Views of reactions are not checked, only noted, so that they don't count as left over
        // below.
        views.UnionWith(contexts.reactions.Entities
            .Where(static reaction => reaction.hasView)
            .Select(static reaction => reaction.view.SceneObject)
            .OfType<SceneObject>());
        // Has to come last, because the checks above collect the views that have an owner. An
        // active child that is neither among them nor in Lasting belongs to nothing on the board.
        foreach (var child in ViewFacade.Elements.Children)
        {
            if (child.Active && !views.Contains(child) && !Lasting.Contains(child.Name))
                Tell($"{child.Name} is left over");
        }

        void Check(IEntity entity, IntVector2 cell, SceneObject? view, bool isSeen, bool isWhole)
        {
            // A view that is destroyed or switched off, itself or through a parent, counts as not
            // seen. That is a fault only where one is due.
            if (view.Alive() is not { ActiveInTree: true } seen)
            {
                if (isSeen)
                    Tell($"{entity} isn't seen");
                return;
            }
            views.Add(seen);
            if (Vector3.Distance(ViewFacade.PositionToBoard(cell), seen.LocalPosition with { Z = 0 }) > 0.01f)
                Tell($"{entity} is seen at {seen.LocalPosition}");
            // At rest an item has to be back at size 1 and upright, so an animation that was
            // broken off halfway shows up here.
            if (isWhole && (Vector3.Distance(seen.LocalScale, Vector3.One) > 0.01f || MathF.Abs(seen.LocalAngle) > 0.1f))
                Tell($"{entity} has the size {seen.LocalScale} and the angle {seen.LocalAngle}");
            if (entity is ItemsEntity { hasIced: false } && seen.GetInChildren<SpriteRenderer>() is { Alpha: < 0.99f })
                Tell($"{entity} is pale");
        }
    }

    private static void Tell(string fault)
    {
        _faults++;
        Console.WriteLine($"{_where}: {fault}");
    }

    /// <param name="Way">Since the frame before.</param>
    private readonly record struct Sight(SceneObject View, Vector3 Place, Vector3 Way, bool Falls);
}
