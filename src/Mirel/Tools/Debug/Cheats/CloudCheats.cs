using Kernova.CloudSave;

namespace Mirel.Debuggers;

/// <summary>Deletes the player's saves in the cloud.</summary>
public sealed class CheatShowGoogleSaves : CheatsButton
{
    private const uint MostSaves = 4;

    public override void Function() => CloudController.Instance.ShowDeleteSaveUI("UI to delete saves", MostSaves);
}
