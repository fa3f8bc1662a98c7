using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Systems;

/// <summary>While a developer has a tool in hand, taps use it.</summary>
public sealed class ProcessDevelopClickSystem(Contexts contexts) : SafeReactiveSystem<InputEntity>(contexts.input)
{
    private readonly ReactionsContext _reactions = contexts.reactions;

    protected override Collector<InputEntity> GetTrigger(Context<InputEntity> context) => context.CreateCollector(InputMatcher.Click.Added());

    protected override bool Filter(InputEntity entity) => entity.isClick;

    protected override void SafeExecute(List<InputEntity> entities)
    {
        if (PanelM3Develop.SelectedAction == DevBoardAction.None)
            return;
        foreach (var click in entities)
        {
            _reactions.CreateDevTool(click.position.Value, PanelM3Develop.SelectedAction);
            click.Destroy();
        }
    }
}
