using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A banner at the top of the window that says why a bonus word doesn't count.</summary>
public sealed class BonusToast : Component
{
    /// <summary>The reason: the word is too short, or it was already found.</summary>
    public enum Kind { LengThProhidden, RepeatWord }

    private const float Height = 150;
    private const float HoldDuration = 1;

    private static readonly PerStage<BonusToast?> ShownPerStage = new();

    private readonly Label repeatedWordText = CreateText(LanguageManager.Get("ExtraWordsAlreadyHave"));
    private readonly Label tooShortWordText = CreateText("");

    /// <summary>The number in the banner's icon. Words with this many letters or fewer are too short to count.</summary>
    private readonly Label tooShortLengthText = new() { TextSize = Theme.Body };

    private static SimpleObjectPool<Node> Pool => ObjectPool.Instance.m_toppanelPool;

    public static Node Create()
    {
        var toast = new BonusToast();
        var lengthIcon = new Panel
        {
            Picture = "ui/letter-back", Color = Theme.Coral, Size = (54, 54), Children = [toast.tooShortLengthText],
        };
        return new Node("BonusToast")
        {
            Anchor = TopRow, Pivot = (0.5f, 0), Height = Height,
            Children = [
                CreatePlate(new Panel { Picture = "ui/icon-book", Size = (54, 54) }, toast.repeatedWordText),
                CreatePlate(lengthIcon, toast.tooShortWordText),
            ],
            Components = [toast],
        };
    }

    /// <summary>Shows the banner, unless another one is still visible.</summary>
    /// <param name="tooShortLength">The length up to which words are too short. Only needed for such words.</param>
    public static void ToastAni(Kind kind, int tooShortLength = 0)
    {
        if (ShownPerStage.Value is { ActiveInHierarchy: true }) return;
        var node = Pool.Allocate();
        var toast = node.Get<BonusToast>()!;
        ShownPerStage.Value = toast;
        LevelMaster.Instance.HighestUIGroup.Add(node);
        toast.Show(kind, tooShortLength);
    }

    private void Show(Kind kind, int tooShortLength)
    {
        var isTooShort = kind == Kind.LengThProhidden;
        repeatedWordText.Parent!.Active = !isTooShort;
        tooShortWordText.Parent!.Active = isTooShort;
        if (isTooShort)
        {
            tooShortWordText.Text = GetTooShortText(tooShortLength);
            tooShortLengthText.Text = $"{tooShortLength}";
        }
        Node.Position = (Notice.HorizontalOffset, 0);
        Node.Active = true;
        new Sequence(Node)
            .Append(Node.MoveYTo(-Height, 0.5f).Ease(Ease.BackOut))
            .AppendInterval(HoldDuration)
            .Append(Node.MoveYTo(0, 0.3f).Ease(Ease.QuadIn))
            .Then(() => Pool.Recycle(Node));
    }

    private static string GetTooShortText(int length) => length switch
    {
        5 => LanguageManager.Get("Prohibit_Five_Des"),
        4 => LanguageManager.Get("Prohibit_Four_Des"),
        3 => LanguageManager.Get("Prohibit_Three_Des"),
        _ => "",
    };

    private static Label CreateText(string text) => new()
    {
        Text = text, TextSize = 25, Size = (264, 76), Wrap = true, BalanceLines = true,
    };

    /// <summary>Creates the banner, with an icon and a text. It fits between the buttons at the top left and the coin balance at the top right.</summary>
    private static Row CreatePlate(Node icon, Label text) => new()
    {
        Picture = "ui/toast", Y = 9, Size = (376, 108), Spacing = 12, Children = [icon, text],
    };
}
