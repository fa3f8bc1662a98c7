using GameCore.Scripting.Conditions;

namespace Scripts.Scripting;

/// <summary>A game event sets the case off. Looked at in turn, it asks whether the state of the game says the same.</summary>
public sealed class EventMirelsCondition : EventCondition
{
    protected override bool CheckStaticEvent()
    {
        List<TokenEvent> left = [new TokenActivationEvent { Event = Event, Item = Item, Value = Value?.GetValue() ?? TokenActivationEvent.DEFAULT_VALUE }];
        ChangeEventContext.CheckActivationEvent(left);
        return left.Count == 0;
    }
}

/// <summary>Also asks how far the gates of the masks are.</summary>
public sealed class HaveMirelsCondition : HaveCondition
{
    private const string CollectionScene = "collection_scene";

    protected override bool Holds() =>
        NameText == CollectionScene ? CollectionSceneController.Instance.GetSceneState(Location) == State?.GetValue() : base.Holds();
}
