namespace Quillet.Game;

/// <summary>The row of a running activity on the events panel. Its button opens the activity's own panel.</summary>
public sealed class OnLineActivityItem : EventRow
{
    private readonly ActivityEnum type;

    private OnLineActivityItem(ActivityEnum type, ActivityLook look) : base(look.Title, look.Tone, look.Picture, "View", static () => { })
    {
        this.type = type;
        Name = $"{type}";
        ShowCountdown(() => Activities.GetSecondsLeft(type));
        OpenButton.Click = OpenPanel;
    }

    private static CurrentActivityData Activities => Data.CurrentActivityData;

    /// <summary>Returns null while the map shows no activity of this kind.</summary>
    public static Node? Create(ActivityEnum type) => Activities.IsShown(type) ? new OnLineActivityItem(type, ActivityLook.Get(type)) : null;

    public void OpenPanel()
    {
        if (!Data.ProcessData.TimeServerReachAble || Activities.Find(type) is null)
        {
            Toast.instance?.ShowMessage("No connection.\nPlease try again later.", 3, ToastPositionEnum.middle, 38);
            return;
        }
        SceneComponents.Find<MapSidebar>()?.HidePanel();
        SceneComponents.Find<MapActivityCanvas>()?.ShowPanel(type, false);
        ReportDataManager.PlayerClickPlay(type);
    }
}
