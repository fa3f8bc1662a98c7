namespace UI;

/// <summary>An ability and how long it lasts.</summary>
public sealed class AbilityIcon : Component
{
    [Authored] private List<AbilityVisual> _icons = [];
    [Authored] private Image _icon;
    [Authored] private Text? _iconText;

    public void SetIcon(TokenAbility? token)
    {
        if (token is null)
            return;
        if (_icons.Find(visual => visual.Ability == token.Ability) is { } found)
            _icon.Sprite = found.Sprite;
        else
            BugTrack.NotifyWarning(BugData.Get(this).Add($"There is no picture for ability {token.Ability}"));
        _iconText.Alive()?.Value = StringFormatter.GetFormattedTime(token.AbilityDuration, StringFormatter.TimeFormat.CompactLocalizedNoDaysTime);
    }
}

public sealed class AbilityVisual
{
    public Abilities Ability;
    public Sprite? Sprite;
}
