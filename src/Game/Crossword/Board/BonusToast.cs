using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The banner that says why a bonus word doesn't count. It stands where quests tell that they are done.</summary>
public sealed class BonusToast : Component
{
    public enum Kind { LengThProhidden, RepeatWord }

    private const float Height = 150, Stay = 1;

    private static readonly PerStage<BonusToast?> showing = new();

    public required Label m_Panel_Repeat_WordText { get; init; }
    public required Label m_Panel_No_WordText { get; init; }
    public required Label m_disableNumberText { get; init; }

    public static Node Create()
    {
        var (again, tooShort) = (Words(LanguageManager.Get("ExtraWordsAlreadyHave")), Words(""));
        var number = new Label { TextSize = Theme.Body };
        var toast = new BonusToast { m_Panel_Repeat_WordText = again, m_Panel_No_WordText = tooShort, m_disableNumberText = number };
        return new Node("BonusToast")
        {
            Anchor = TopRow, Pivot = (0.5f, 0), Height = Height,
            Children = [
                Plate(new Panel { Picture = "ui/icon-book", Size = (54, 54) }, again),
                Plate(new Panel { Picture = "ui/letter-back", Color = Theme.Coral, Size = (54, 54), Children = [number] }, tooShort),
            ],
            Components = [toast],
        };
    }

    /// <summary>While one shows, others don't come.</summary>
    public static void ToastAni(string aStr, Kind aType, int adisableNumber)
    {
        if (showing.Value is { ActiveInHierarchy: true }) return;
        var node = ObjectPool.instance.m_toppanelPool.Allocate();
        var toast = showing.Value = node.Get<BonusToast>()!;
        LevelMaster.instance.HighestUIGroup.Add(node);
        toast.Show(aStr, aType, adisableNumber);
    }

    private void Show(string text, Kind kind, int number)
    {
        m_Panel_Repeat_WordText.Parent!.Active = kind == Kind.RepeatWord;
        m_Panel_No_WordText.Parent!.Active = kind == Kind.LengThProhidden;
        if (kind == Kind.LengThProhidden) (m_Panel_No_WordText.Text, m_disableNumberText.Text) = (text, $"{number}");
        (Node.Position, Node.Active) = ((Notice.HorizontalOffset, 0), true);
        new Sequence(Node)
            .Append(Node.MoveYTo(-Height, 0.5f).Ease(Ease.BackOut))
            .AppendInterval(Stay)
            .Append(Node.MoveYTo(0, 0.3f).Ease(Ease.QuadIn))
            .Then(() => ObjectPool.instance.m_toppanelPool.Recycle(Node));
    }

    private static Label Words(string text) => new() { Text = text, TextSize = 25, Size = (264, 76), Wrap = true, BalanceLines = true };

    /// <summary>Between the buttons and the purse.</summary>
    private static Row Plate(Node sign, Label text) => new()
    {
        Picture = "ui/toast", Y = 9, Size = (376, 108), Spacing = 12, Children = [sign, text],
    };
}
