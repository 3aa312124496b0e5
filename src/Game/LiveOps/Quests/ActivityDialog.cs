namespace Quillet.Game;

/// <summary>The dialog that introduces a new activity on the map. Its button opens the activity's panel.</summary>
public sealed class ActivityDialog(ActivityEnum kind) : Dialog
{
    private readonly ActivityLook look = ActivityLook.Get(kind);
    private bool shouldOpenPanel;

    public ActivityEnum Kind => kind;

    private static CurrentActivityData Activities => Data.CurrentActivityData;

    /// <summary>Creates the popup that introduces a new activity. It opens once, when the player comes to the map.</summary>
    public static ArrivalPopup CreateArrivalPopup(ActivityEnum kind, DialogType dialog) =>
        new($"{kind}", () => Activities.Find(kind) is { AutoShowDialog: true, SelfProgress: { IsIntroduced: false, showIcon: true } },
            () => Introduce(kind, dialog));

    /// <summary>Called when the player has seen the activity's introduction or its panel. The introduction then doesn't open any more.</summary>
    public static void MarkAsIntroduced(ActivityEnum kind)
    {
        if (Activities.Find(kind) is not { SelfProgress.IsIntroduced: false } activity) return;
        activity.SelfProgress.IsIntroduced = true;
        Activities.SaveActivityData();
    }

    protected override Node CreateView() => new Card(look.Title, look.Tone)
    {
        Close = ClickClose,
        Children = [
            new Node
            {
                Size = (Card.InnerWidth, 230),
                Children = [new Panel { Picture = "ui/glow", Size = (330, 330) }, new Panel { Picture = look.Picture, Size = (210, 210) }],
            },
            new Paragraph(Activities.Find(kind)?.activeRule ?? ""),
            new CountdownDisplay(() => Activities.GetSecondsLeft(kind)),
            new Button(Theme.Green, "Let's see") { Name = "Go", Click = Once(Go) },
        ],
    };

    protected override void OnClosed()
    {
        if (shouldOpenPanel) SceneComponents.Find<MapActivityCanvas>()?.ShowPanel(kind, isAutomatic: false);
        else dialogData.OnClosed?.Invoke();
    }

    private static void Introduce(ActivityEnum kind, DialogType dialog)
    {
        MarkAsIntroduced(kind);
        DialogController.Instance?.ShowDialog(dialog);
    }

    private void Go()
    {
        shouldOpenPanel = true;
        PlayButton();
        dialogData.DialogGoToScene?.Invoke();
        ReportDataManager.PlayerClickDesDialogGo((int)kind);
        Close();
    }
}
