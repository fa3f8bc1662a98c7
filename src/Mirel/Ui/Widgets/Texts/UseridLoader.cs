using System.Globalization;

namespace Kernova.UI;

/// <summary>Writes the player's id into the text on its object, for letters to the support.</summary>
[Requires(typeof(Text))]
public sealed class UseridLoader : Component
{
    [Authored] private string _format = "UserID: {0}";

    protected override void OnEnabled() => Get<Text>()!.Value = string.Format(CultureInfo.InvariantCulture, _format, SaveFacade.UserInfo.PersonId);
}
