namespace Quillet.Game;

/// <summary>Introduces an activity that is new, and leads to its panel.</summary>
public sealed class ActivityDialog(ActivityEnum kind) : Dialog
{
    private readonly ActivityLook look = ActivityLook.For(kind);
    private bool goes;

    public ActivityEnum Kind => kind;

    private static CurrentActivityData Activities => Data.CurrentActivityData;

    /// <summary>Once for each activity, on the first arrival after it began.</summary>
    public static ArrivalPopup CreateArrivalPopup(ActivityEnum kind, DialogType dialog) =>
        new($"{kind}", () => Activities.Find(kind) is { AutoShowDialog: true, SelfProgress: { introduced: false, showIcon: true } },
            () => Introduce(kind, dialog));

    private static void Introduce(ActivityEnum kind, DialogType dialog)
    {
        MarkAsIntroduced(kind);
        DialogController.instance?.ShowDialog(dialog);
    }

    /// <summary>The player sees it now. Who has needs no introduction.</summary>
    public static void MarkAsIntroduced(ActivityEnum kind)
    {
        if (Activities.Find(kind) is not { SelfProgress.introduced: false } activity) return;
        activity.SelfProgress.introduced = true;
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
        if (!goes) dialogData.ondialogclosed?.Invoke();
        else SceneComponents.Find<MapActivityCanvas>()?.ShowPanel(kind, banClick: false);
    }

    private void Go()
    {
        goes = true;
        PlayButton();
        dialogData.DialogGoToScene?.Invoke();
        ReportDataManager.PlayerClickDesDialogGo((int)kind);
        Close();
    }
}
