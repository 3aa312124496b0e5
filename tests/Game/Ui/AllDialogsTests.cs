/*
 * Opens each dialog type that has a template over a running level, presses the back key once, and
 * collects the types that are still showing a second later to compare them with a fixed list.
 */
namespace Quillet.Tests;

/// <summary>Opens all dialogs of the game during a level.</summary>
public class AllDialogsTests : GameTest
{
    [Fact]
    public void BackKeyClosesAllButThreeDialogs()
    {
        StartGame();
        PlayFor(3);
        var dialogs = DialogController.Instance!;
        var stayingOpen = new List<DialogType>();
        foreach (var kind in DialogTemplates.All.Keys)
        {
            dialogs.ShowDialog(kind);
            Assert.True(dialogs.IsDialogShowing(kind), $"{kind}");
            PlayFor(1);
            AppFacade.Instance.GetKeyEventManager.NotifyBackPressed();
            PlayFor(1);
            if (!dialogs.IsDialogShowing(kind)) continue;
            stayingOpen.Add(kind);
            // Without this, the dialog that ignored the key would still be open when the next type
            // is shown.
            dialogs.CloseCurrentDialog();
            PlayFor(1);
        }
        Assert.Equal([DialogType.WaitDialog, DialogType.DailyGiftWheel, DialogType.UpLoadDataType], stayingOpen);
    }
}
