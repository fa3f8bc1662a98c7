using Match3.ECS.Components.Items;
using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Extensions;

/// <summary>The short-lived events of a turn.</summary>
public static class ReactionsExtensions
{
    private static readonly Matcher<ReactionsEntity> Busy = ReactionsMatcher.AnyOf(
        ReactionsMatcher.Swap, ReactionsMatcher.Explosion, ReactionsMatcher.Burst, ReactionsMatcher.MatchCell,
        ReactionsMatcher.FrogTarget, ReactionsMatcher.Busy);

    private static int _swapId;
    private static int _matchId;

    public static ReactionsEntity CreateReaction(this ReactionsContext context, IntVector2 position)
    {
        var reaction = context.CreateEntity();
        reaction.AddPosition(position);
        return reaction;
    }

    public static ReactionsEntity CreateSwap(this ReactionsContext context, IntVector2 sourcePos, IntVector2 targetPos)
    {
        var reaction = context.CreateReaction(sourcePos);
        reaction.AddSwap(targetPos, _swapId++);
        return reaction;
    }

    /// <summary>Keeps the board from coming to rest for a while.</summary>
    public static ReactionsEntity CreateBusy(this ReactionsContext context, IntVector2 pos, int delay)
    {
        var reaction = context.CreateReaction(pos);
        reaction.isBusy = true;
        reaction.StartDestroy(delay);
        return reaction;
    }

    public static ReactionsEntity CreateWandUse(this ReactionsContext context, IntVector2 pos)
    {
        var reaction = context.CreateReaction(pos);
        reaction.isWandUsed = true;
        return reaction;
    }

    public static ReactionsEntity CreateDevTool(this ReactionsContext context, IntVector2 pos, DevBoardAction action)
    {
        var reaction = context.CreateReaction(pos);
        reaction.AddDevToolUsed(action);
        return reaction;
    }

    public static ReactionsEntity CreateMatch(this ReactionsContext context, IntVector2 pos)
    {
        var reaction = context.CreateReaction(pos);
        reaction.AddMatch(++_matchId);
        return reaction;
    }

    public static ReactionsEntity CreateMatchCell(this ReactionsContext context, IntVector2 pos, int matchId)
    {
        var reaction = context.CreateReaction(pos);
        reaction.AddMatchCell(matchId);
        return reaction;
    }

    public static ReactionsEntity CreateExplosion(this ReactionsContext context, IntVector2 pos, int delay, DestructionSource explodedBy)
    {
        var reaction = context.CreateReaction(pos);
        reaction.isExplosion = true;
        reaction.AddDestroyedBy(explodedBy);
        reaction.StartDelay(delay);
        return reaction;
    }

    public static ReactionsEntity CreateStoningCell(this ReactionsContext context, IntVector2 pos, int eyeId)
    {
        var reaction = context.CreateReaction(pos);
        reaction.AddStoningCell(eyeId);
        return reaction;
    }

    public static ReactionsEntity CreateCofferDrop(this ReactionsContext context, IntVector2 sourcePos, IntVector2 targetPos, int coinLives, int delay)
    {
        var reaction = context.CreateReaction(targetPos);
        reaction.AddCofferDrop(sourcePos, coinLives, false);
        reaction.StartDelay(delay);
        return reaction;
    }

    public static ReactionsEntity CreateBurst(this ReactionsContext context, IntVector2 pos, BurstType type)
    {
        var reaction = context.CreateReaction(pos);
        reaction.AddBurst(type);
        return reaction;
    }

    public static ReactionsEntity CreateRainbowSpread(this ReactionsContext context, IntVector2 pos, SpreadTarget target, BoosterType spawnType)
    {
        var reaction = context.CreateReaction(pos);
        reaction.AddRainbowSpread(target, spawnType);
        return reaction;
    }

    /// <summary>Views see it set off. It ends by itself, so that a game runs the same without them.</summary>
    public static ReactionsEntity CreateRainbowProjectile(this ReactionsContext context, IntVector2 from, IntVector2 to, int delay)
    {
        var reaction = context.CreateReaction(from);
        reaction.AddRainbowProjectile(to);
        reaction.StartDelay(delay);
        reaction.StartDestroy(delay + 1);
        return reaction;
    }

    public static ReactionsEntity CreateFrogJump(this ReactionsContext context, IntVector2 position, int iteration = 0)
    {
        var reaction = context.CreateReaction(position);
        reaction.isFrogJump = true;
        reaction.AddIteration(iteration + 1);
        return reaction;
    }

    /// <summary>The frog goes on with what it carries.</summary>
    public static ReactionsEntity CreateNextFrogJump(this ReactionsContext context, ReactionsEntity sourceJump, IntVector2 position)
    {
        var reaction = context.CreateFrogJump(position, sourceJump.iteration.Value);
        if (sourceJump.hasFrogToteBooster)
            reaction.AddFrogToteBooster(sourceJump.frogToteBooster.DropType);
        if (sourceJump.hasFrogTarget)
            reaction.AddPreviousPosition(sourceJump.frogTarget.SourcePosition);
        return reaction;
    }

    public static void CreateBoosterInjection(this ReactionsContext context, IntVector2 pos, BoosterType type, int delay)
    {
        var reaction = context.CreateReaction(pos);
        reaction.AddBoosterInjection(type);
        reaction.StartDelay(delay);
    }

    /// <summary>Once only, unlike that of items in the middle layer.</summary>
    public static void StartDestroy(this ReactionsEntity reaction, int delay) => reaction.AddDestroying(ComponentExtensions.TickIn(delay));

    /// <summary>Whether anything is still going on that keeps the board from coming to rest.</summary>
    public static bool IsActive(this ReactionsContext reactions) => reactions.GetGroup(Busy).Count > 0;
}
