namespace Mirel.Persistence;

/// <summary>Takes the player past the active main questline when an older save asks for it, as soon as a place is there.</summary>
public sealed class MakeProgressMigrationCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        if (SaveFacade.UserInfo.IsNeedSkipMainline)
        {
            if (ObjectScene.IsSceneLoading || ObjectScene.CurrentLocation is null)
                SceneEvent.Ready.AddListener(Skip);
            else
                Skip();
        }
        NotifySuccess();
    }

    private static void Skip()
    {
        SceneEvent.Ready.RemoveListener(Skip);
        SaveFacade.Instance.KeepTogether(static () =>
        {
            EngineLog.Guard(GlobalQuestManager.SkipActiveMainlineByMigration);
            (SaveFacade.UserInfo.IsNeedSkipMainline, SaveFacade.UserInfo.CurrentHouseName) = (false, null);
        });
    }
}
