using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Tells that the level is complete and leads on: to the next one, or to the map after the last of a sub-world.</summary>
public sealed class NewWinDialog : Component
{
    private const float ShowTime = 0.35f;
    private const float SceneChangedDelay = 0.6f;

    // What the completed level was. By now the player has moved on.
    public static bool isSubWorldLastLevel { get; set; }
    public static bool isLastLevel { get; set; }

    public required Label LvCompleteText { get; init; }
    public required Button NextButton { get; init; }

    private static DataManager Data => AppFacade.Instance.GetDataManager;

    public static Node Make()
    {
        var title = new Label("LvCompleteText") { TextSize = Theme.Heading, Color = Theme.Ink, Anchor = Top, Y = -110 };
        var next = new Button(Theme.Green, "Next") { Name = "Next", Anchor = Bottom, Y = 105 };
        var dialog = new NewWinDialog { LvCompleteText = title, NextButton = next };
        next.Click = dialog.NextClick;
        return new Panel("NewWinDialog") { Picture = "ui/card", Size = (560, 320), Active = false, Children = [title, next], Components = [dialog] };
    }

    public void Init()
    {
        LvCompleteText.Text = $"LEVEL {Data.LevelData.CurrentAbsLevel - 1} COMPLETE";
        NextButton.Interactable = true;
        Node.KillTweens();
        Node.Scale = Vec2.Zero;
        Node.ScaleTo(1, ShowTime).Ease(Ease.BackOut);
        Data.ScoreData.ClearScore();
        if (Const.AutoPlay) NextClick();
    }

    public void NextClick()
    {
        // A second press mustn't skip a level.
        if (!NextButton.Interactable) return;
        NextButton.Interactable = false;
        StaticUI.Instance.isWinDialogShowing = false;
        if (isSubWorldLastLevel)
        {
            AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
            return;
        }
        var controller = PlaySceneStateController.winMoveController;
        controller.ReStart();
        controller.After(SceneChangedDelay, static () => EventDispatcher.TriggerEvent(GlobalEvents.SceneChanged));
    }
}
