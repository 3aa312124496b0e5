using Quillet.Service;

namespace Quillet.Game;

// Asks the player which of two saves to keep, if they have played on two computers.
public sealed partial class DataSyncManager
{
    /// <summary>If the player closes the question which save to keep, the game asks again after this time.</summary>
    private static readonly TimeSpan PostponeDuration = TimeSpan.FromHours(1);

    private static readonly PerStage<bool> IsChoosingPerStage = new(), IgnoresOfferedSavePerStage = new();

    private DateTimeOffset? postponedAt;

    /// <summary>Whether the player is being asked which of two saved games to keep.</summary>
    public static bool IsChoosing { get => IsChoosingPerStage.Value; set => IsChoosingPerStage.Value = value; }

    /// <summary>Whether to ignore saves in the service's responses, because the player is already choosing between two saves.</summary>
    private static bool IgnoresOfferedSave { get => IgnoresOfferedSavePerStage.Value; set => IgnoresOfferedSavePerStage.Value = value; }

    /// <summary>A save from another computer. The player still has to choose between it and the one on this computer.</summary>
    public SyncData? CacheWebData { get; set; }

    /// <summary>Whether the player has to choose between the saves of two computers.</summary>
    public bool HasPendingChoice => LastSyncData is not null && CacheWebData is { } other && IsWorthOffering(other);

    /// <summary>Whether the game should ask the player now which of two saves to keep.</summary>
    public bool ShouldOfferChoice => HasPendingChoice && !IsChoosing && !IsPostponed;

    /// <summary>Whether the player has closed the question which save to keep within the last hour. Also works if the clock was set back.</summary>
    private bool IsPostponed => postponedAt is { } time && (Stage.Clock.UtcNow - time).Duration() < PostponeDuration;

    // ---- asking the player ----

    /// <summary>
    /// If the player has to choose between two saves, asks them now, and returns true. Call this before giving a reward that exists only once: it would
    /// be lost if the player replaced this save.
    /// </summary>
    public bool PromptForChoice()
    {
        if (!HasPendingChoice || IsChoosing || DialogController.Instance is not { } dialogs) return false;
        IsChoosing = true;
        IgnoresOfferedSave = true;
        KeelLog.Log.Info(LogPrefix + "ShowUserChooseDialog after scene changed");
        dialogs.ShowDialog(DialogType.TipSyncDataChooseDialog, DialogShow.OVER_CURRENT);
        return true;
    }

    /// <summary>
    /// Like <see cref="PromptForChoice"/>, but doesn't disturb the player: does nothing while a dialog is open, or if the player has closed the question
    /// within the last hour.
    /// </summary>
    public bool TryOfferChoice()
    {
        if (!ShouldOfferChoice || AppFacade.Instance.GetSceneLoadManager.IsChangingScene) return false;
        return DialogController.Instance is { Current: null } && PromptForChoice();
    }

    /// <summary>
    /// When the map of the gardens, the Halloween event, the postcards or the puzzle games opens, asks the player as soon as nothing else is going on. The
    /// main map and the levels ask by themselves.
    /// </summary>
    private void OnSceneChanged()
    {
        KeelLog.Log.Info(LogPrefix + nameof(OnSceneChanged));
        var scene = Stage.Scenes.Active;
        if (scene != SceneNames.Map && Puzzle.FindByScene(scene)?.Map == scene) StartCoroutine(OfferChoiceWhenIdle());
    }

    /// <summary>
    /// Waits until the player isn't dragging and nothing covers the scene, and then asks which of two saves to keep. Levels of the puzzle games aren't
    /// interrupted, because the time is running.
    /// </summary>
    private IEnumerator<Wait> OfferChoiceWhenIdle()
    {
        yield return Wait.Until(static () => !Stage.Input.IsPointerHeld && StaticUI.Instance is { IsSceneCovered: false } screen
            && (screen.isWinDialogShowing || !screen.HasSomethingShow()));
        var isPlayingSideGame = AppFacade.Instance.AdditionalGameManager.CurrentRun is { IsPlaying: true };
        if (!isPlayingSideGame && !StaticUI.Instance.HasSomethingShow()) TryOfferChoice();
    }

    // ---- the dialogs ----

    /// <summary>Opens the dialog in which the player compares both saves and chooses one.</summary>
    public void ShowUserChooseDialog(SyncData onlineData, DialogShow option = DialogShow.OVER_CURRENT) =>
        DialogController.Instance?.ShowDialog(DialogType.ChooseSyncDataDialog, option, SaveChoiceDialog.CreateParams(onlineData, GetLocalSyncData()));

    public void ShowCacheWebDataChoose()
    {
        if (CacheWebData is { } cached) ShowUserChooseDialog(cached, DialogShow.REPLACE_CURRENT);
    }

    /// <summary>Called when the dialog opens in which the player chooses between two saves.</summary>
    public void BeginChoice()
    {
        IsChoosing = true;
        IgnoresOfferedSave = true;
        CacheWebData = null;
    }

    /// <summary>Called if the player hasn't chosen between the two saves before the dialog closed. The game asks again later.</summary>
    public void CancelChoice(SyncData? onlineData)
    {
        IsChoosing = false;
        CacheWebData = onlineData;
    }

    /// <summary>Called when the player has closed the question which save to keep. The game asks again after an hour.</summary>
    public void PostponeChoice() => postponedAt = Stage.Clock.UtcNow;

    // ---- after the choice ----

    /// <summary>Replaces the save on this computer with one from another computer, and returns to the title screen.</summary>
    public void Accept(SyncData onlineData)
    {
        onlineData.ApplyToGame();
        StoreChoice(onlineData, useCloud: true);
        CPlayerPrefs.SetBool(PrefKeys.HasReplacedSave, true);
        ReportDataManager.UseCloudSyncData();
        Player.IsUserSyncCloudData = true;
        if (Player.FbLogined) Data.ProcessData.DoFbLoginDialogShowQueueFinish = true;
        AppResetDataManager.ResetData();
    }

    /// <summary>Keeps the save on this computer and ignores the one from another computer.</summary>
    public void Decline(SyncData onlineData) => StoreChoice(onlineData, useCloud: false);

    /// <summary>Stores which save the player has chosen. The game only asks again when there is new progress on the other computer.</summary>
    private void StoreChoice(SyncData onlineData, bool useCloud)
    {
        LastSeenProgress = onlineData.Progress;
        UploadLocal(useCloud, static () => IsChoosing = false);
    }

    /// <summary>Called when the service has stored a save from this computer. The player has seen the progress in it.</summary>
    private static void UpdateLastSeenProgress(SyncData stored)
    {
        if (stored.Progress.CompareTo(LastSeenProgress) > 0) LastSeenProgress = stored.Progress;
    }

    /// <summary>Whether a save from another computer has new progress, so that the player should choose between it and this computer's save.</summary>
    private static bool IsWorthOffering(SyncData other)
    {
        if (other.Progress.CompareTo(LastSeenProgress) <= 0) return false;
        var ownProgress = new Progress(Data.LevelData.CurrentAbsUnlockLevel, Data.ScoreData.All_PlayerScore, LastSeenProgress.LastGiftTime);
        return other.MustChoose || other.Progress.CompareTo(ownProgress) > 0;
    }
}
