namespace Quillet.Game;

/// <summary>Says what the game keeps and sends. Nobody gets past it without accepting it once.</summary>
public sealed class PrivacyPolicyDialog : Dialog
{
    protected override Node View() => new Card("Welcome!", Theme.Green)
    {
        Children = [
            new Panel { Picture = "ui/icon-shield", Size = (130, 130) },
            new Paragraph("Before you play: your levels, coins and settings stay on this computer. By going on you accept our privacy policy."),
            new Button(Theme.Green, "Continue") { Click = OnClickContinue },
        ],
    };

    public override void Show()
    {
        canClose = false;
        base.Show();
    }

    public void OnClickContinue()
    {
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Close();
    }
}
