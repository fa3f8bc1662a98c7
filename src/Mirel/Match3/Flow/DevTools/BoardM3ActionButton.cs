/*
 * Draws one tool of the developers' panel and reports a click on it to that panel. The button
 * keeps no selection itself: it compares its action with the panel's static SelectedAction at each
 * drawing, so several buttons agree on which tool is in hand.
 */
using Match3.ECS.Components.Reactions;
using Mirel.Debuggers;

namespace Match3.Infrastructure;

/// <summary>Takes one of the developers' tools in hand, or puts it away.</summary>
public sealed class BoardM3ActionButton(PanelM3Develop panel, DevBoardAction action)
{
    public PanelM3Develop Panel => panel;

    public DevBoardAction ThisAction => action;

    public string Name { get; } = $"{action}";

    /// <summary>
    /// Loaded once, when the button is made. None and Explode have no icon of their own and share
    /// the last one.
    /// </summary>
    public Sprite? ToolSprite { get; } = Assets.Get<Sprite>(action switch
    {
        DevBoardAction.Destroy => "icons/close",
        DevBoardAction.SpawnGemHeart => "match3/gem-love",
        DevBoardAction.SpawnGemLeaf => "match3/gem-nature",
        DevBoardAction.SpawnGemWater => "match3/gem-water",
        DevBoardAction.SpawnGemFire => "match3/gem-fire",
        DevBoardAction.SpawnGemAir => "match3/gem-air",
        DevBoardAction.SpawnGemEarth => "match3/gem-earth",
        DevBoardAction.SpawnBomb => "match3/bomb",
        DevBoardAction.SpawnRocketH => "match3/rocket-row",
        DevBoardAction.SpawnRocketV => "match3/rocket-column",
        DevBoardAction.SpawnRainbow => "match3/rainbow",
        DevBoardAction.SpawnFrog => "match3/frog",
        DevBoardAction.SpawnBox => "match3/box-1",
        _ => "fx/burst",
    });

    public void Draw(Gui gui)
    {
        // Chosen before the click is handled, so a click can change the look only from the next
        // drawing on.
        var style = PanelM3Develop.SelectedAction == action ? DevSkin.Current.ToolInHand : DevSkin.Current.Tool;
        if (gui.Button(ToolSprite, style, new GuiSize(1, 26, Stretch: true)))
            panel.SetBoardAction(action);
    }
}
