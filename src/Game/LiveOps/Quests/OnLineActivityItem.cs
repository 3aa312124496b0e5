namespace Quillet.Game;

/// <summary>The row of a running activity on the events panel. Its button opens the panel of that activity.</summary>
public sealed class OnLineActivityItem : EventRow
{
    private readonly ActivityEnum kind;

    private OnLineActivityItem(ActivityEnum kind, ActivityLook look) : base(look.Title, look.Tone, look.Picture, "View", static () => { })
    {
        this.kind = kind;
        Name = $"{kind}";
        ShowCountdown(() => Activities.GetSecondsLeft(kind));
        OpenButton.Click = OpenPanel;
    }

    private static CurrentActivityData Activities => Data.CurrentActivityData;

    /// <summary>Creates the row, or returns null if the map shows no activity of this kind.</summary>
    public static Node? Create(ActivityEnum kind) =>
        Activities.IsShown(kind) ? new OnLineActivityItem(kind, ActivityLook.Get(kind)) : null;

    private void OpenPanel()
    {
        if (!Data.ProcessData.TimeServerReachAble || Activities.Find(kind) is null)
        {
            Toast.Instance?.ShowMessage("No connection.\nPlease try again later.", 3, ToastPositionEnum.Middle, 38);
            return;
        }
        SceneComponents.Find<MapSidebar>()?.HidePanel();
        SceneComponents.Find<MapActivityCanvas>()?.ShowPanel(kind, isAutomatic: false);
        ReportDataManager.PlayerClickPlay(kind);
    }
}
