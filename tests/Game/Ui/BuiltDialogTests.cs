/*
 * Walks through the dialog templates during a level and sends one back press to each dialog, so
 * that the few that don't react to it end up in a list with known contents.
 */
namespace Quillet.Tests;

/// <summary>The dialogs that the game has, over a level.</summary>
public class BuiltDialogTests : GameTest
{
    [Fact]
    public void TheBackKeyLeadsOutOfAllButAFew()
    {
        StartGame();
        PlayFor(3);
        var dialogs = DialogController.instance!;
        var staying = new List<DialogType>();
        foreach (var kind in DialogTemplates.All.Keys)
        {
            dialogs.ShowDialog(kind);
            Assert.True(dialogs.IsDialogShowing(kind), $"{kind}");
            PlayFor(1);
            AppFacade.Instance.GetKeyEventManager.onBackPressed();
            PlayFor(1);
            if (!dialogs.IsDialogShowing(kind)) continue;
            staying.Add(kind);
            dialogs.CloseCurrentDialog();
            PlayFor(1);
        }
        // The comparison includes the order, so it also depends on the order of the keys in
        // DialogTemplates.All.
        Assert.Equal([DialogType.WaitDialog, DialogType.DailyGiftWheel, DialogType.UpLoadDataType], staying);
    }
}
