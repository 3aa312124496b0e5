namespace Quillet.Game;

/// <summary>The gift with which the multi hint comes: a lock opens, and there they are.</summary>
public sealed class Hint3UnlockDialog : DailyGiftDialog
{
    private const float Shake = 0.5f, Gone = 0.3f;

    protected override DialogType? FollowUpDialog => DialogType.MultiHintGuideDialog;

    protected override void OnStart()
    {
        base.OnStart();
        var closed = Node.Add(new Panel("Lock") { Picture = "ui/icon-lock", Size = (190, 190) });
        Gifts.Scale = Vec2.Zero;
        new Sequence(closed)
            .Append(closed.PunchScale((0.15f, 0.15f), Shake, 4))
            .Append(() =>
            {
                closed.Picture = "ui/icon-unlock";
                Node.Add(CellEffects.CreateSplash()).Scale = (2, 2);
            })
            .Append(closed.FadeTo(0, Gone))
            .Insert(Shake, closed.ScaleTo(1.5f, Gone))
            .Insert(Shake, Gifts.ScaleTo(1, Gone + 0.1f).Ease(Ease.BackOut));
    }
}
