/*
 * Plays one sequence over the inherited gift view: a padlock shakes, switches to its open picture
 * with a splash, and fades while the gifts grow from nothing.
 */
namespace Quillet.Game;

/// <summary>Shows the daily gift that unlocks the multi hint: a padlock opens, and the rewards appear.</summary>
public sealed class Hint3UnlockDialog : DailyGiftDialog
{
    private const float ShakeDuration = 0.5f, FadeDuration = 0.3f;

    protected override DialogType? FollowUpDialog => DialogType.MultiHintGuideDialog;

    protected override void OnStart()
    {
        base.OnStart();
        var padlock = Node.Add(new Panel("Lock") { Picture = "ui/icon-lock", Size = (190, 190) });
        Gifts.Scale = Vec2.Zero;
        // Both inserts start at 0.5 s, together with the appended fade: the padlock grows and
        // fades until 0.8 s, the gifts grow until 0.9 s.
        new Sequence(padlock)
            .Append(padlock.PunchScale((0.15f, 0.15f), ShakeDuration, 4))
            .Append(() =>
            {
                padlock.Picture = "ui/icon-unlock";
                Node.Add(CellEffects.CreateSplash()).Scale = (2, 2);
            })
            .Append(padlock.FadeTo(0, FadeDuration))
            .Insert(ShakeDuration, padlock.ScaleTo(1.5f, FadeDuration))
            .Insert(ShakeDuration, Gifts.ScaleTo(1, FadeDuration + 0.1f).Ease(Ease.BackOut));
    }
}
