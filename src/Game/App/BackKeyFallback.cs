namespace Quillet.Game;

/// <summary>Handles the back key if no other listener does: opens or closes the settings, or offers to quit on the title screen.</summary>
public static class BackKeyFallback
{
    /// <summary>Returns false if the key has no effect now.</summary>
    public static bool OnBackPressed()
    {
        var ui = StaticUI.Instance;
        var scene = Stage.Scenes.Active;
        if (scene == SceneNames.Init) return Ignore("the game is starting");
        if (ui.IsSettingShowing())
        {
            if (ui.IsSettingAnimPlaying()) return Ignore("the settings are opening or closing");
            ui.ShowSetting(show: false, immediate: false);
            return true;
        }
        if (scene == SceneNames.Login)
        {
            DialogController.Instance?.ShowDialog(DialogType.QuitDialog);
            return true;
        }
        if (ui.isUserGuideShowing) return Ignore("a tutorial is open");
        if (ui.isWinDialogShowing) return Ignore("the win dialog is open");
        ui.ShowSetting(show: true, immediate: false);
        return true;
    }

    private static bool Ignore(string reason)
    {
        KeelLog.Log.Info("Back key ignored: " + reason);
        return false;
    }
}
