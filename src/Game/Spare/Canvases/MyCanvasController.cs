namespace Quillet.Game;

/// <summary>Switches between the canvases of a scene.</summary>
public sealed class MyCanvasController : Component
{
    public static MyCanvasController? Instance => SceneComponents.Find<MyCanvasController>();

    /// <summary>The canvases. The index is the <see cref="MyCanvasType"/>.</summary>
    public required IReadOnlyList<MyCanvas> baseCanvas { get; init; }

    public Node? CoinBalanceNode { get; init; }

    /// <summary>Null until a canvas is shown for the first time.</summary>
    public MyCanvas? Current { get; private set; }

    public MyCanvas GetCanvas(MyCanvasType type)
    {
        var canvas = baseCanvas[(int)type];
        canvas.canvasType = type;
        return canvas;
    }

    public MyCanvasType GetCurrentCanvasType() => Current?.canvasType ?? MyCanvasType.Home;

    public void ShowCanvas(MyCanvasType type, bool atOnce)
    {
        ShowCanvas(GetCanvas(type), atOnce);
        if (type == MyCanvasType.Daily) TogetherCanvasController.Instance?.HideSettingButton();
        else TogetherCanvasController.Instance?.ShowSettingButton();
    }

    public void ShowCanvas(MyCanvas canvas, bool atOnce)
    {
        Current?.Hide();
        Current = canvas;
        if (atOnce) canvas.ShowAtOnce();
        else canvas.Show();
    }

    public void SetCoinBalanceVisible(bool isVisible) => CoinBalanceNode?.Active = isVisible;

    /// <summary>Calculates the total score of a player who has none yet. See <see cref="ScoreController"/>.</summary>
    public void RestoreOldScore()
    {
        ScoreController.Instance.CountLastScore();
        CPlayerPrefs.SetBool("OperateOldUserScore", true);
    }

    protected override void OnStart() => AppFacade.Instance.GetLocalNotificationManager?.SendAnswerNotification();
}
