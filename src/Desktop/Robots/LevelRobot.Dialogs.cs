namespace Quillet.Desktop.Robots;

// Closes dialogs, follows tutorials, and finds what can be tapped in them.
internal abstract partial class LevelRobot
{
    /// <summary>The open dialog, even while it is still appearing or already disappearing. Null if there is none.</summary>
    protected static Dialog? CurrentDialog => DialogController.Instance?.Current;

    /// <summary>The open dialog. Null if there is none, or while it is still appearing or already disappearing.</summary>
    protected static Dialog? ShownDialog => CurrentDialog is { isAnimPlaying: false } dialog ? dialog : null;

    /// <summary>Whether a dialog, a side panel or a tutorial covers the map.</summary>
    protected static bool HasPopup => CurrentDialog is not null || OpenSidebar is not null || MapTutorial is not null;

    /// <summary>Closes dialogs, panels and tutorials that open by themselves. Stops when none has opened for four seconds.</summary>
    /// <param name="isDone">If it returns true, the method stops earlier.</param>
    protected IEnumerator<Wait> ClosePopups(Func<bool>? isDone = null)
    {
        var quietSeconds = 0;
        while (quietSeconds < 4)
        {
            yield return Wait.Seconds(1);
            if (isDone?.Invoke() == true) yield break;
            if (!HasPopup)
            {
                quietSeconds++;
                continue;
            }
            quietSeconds = 0;
            if ((FindAnswer() ?? MapTutorial ?? OpenSidebar?.Node.FindDeep("Close")) is { } node) yield return Wait.For(Tap(node));
        }

        // Some dialogs, such as the one with the wheel, have no button to close them. Tap another button there.
        static Node? FindAnswer()
        {
            if (ShownDialog is not { } dialog) return null;
            var buttons = GetTappableButtons(dialog.Node).ToList();
            return buttons.Find(static button => button.Name is "Close" or "Continue") ?? buttons.FirstOrDefault();
        }
    }

    /// <summary>Returns the button that accepts the privacy policy, or null if that dialog isn't open.</summary>
    protected static Node? FindPrivacyButton() => ShownDialog is PrivacyPolicyDialog page ? page.Node.FindDeep("Continue") : null;

    /// <summary>Returns the button that closes the current dialog. Null if no dialog is open or it has no such button.</summary>
    private static Node? FindCloseButton()
    {
        var dialog = CurrentDialog?.Node;
        return dialog?.FindDeep("Close") ?? dialog?.FindDeep("Continue") ?? dialog?.FindDeep("Collect");
    }

    /// <summary>Returns the node that the current dialog or tutorial asks the player to tap, or null.</summary>
    protected static Node? FindNodeToTap()
    {
        if (CurrentDialog is { } dialog) return FindNodeToTap(dialog);
        var game = CurrentGame!;
        if (game._skillManager.specificHint.isActive) return game.GetUnShowedCells()[0].Node;
        return Tutorial.Node.FindDeep("GotIt") ?? Tutorial.Node.FindDeep("GuideButton");
    }

    /// <summary>If a dialog asks the player for something, returns the button that closes it. Otherwise, returns the last button, or the dialog.</summary>
    private static Node? FindNodeToTap(Dialog dialog)
    {
        var card = dialog.Node.FindDeep<Card>()!;
        var asksForSomething = dialog is ShopBaseDialog or RateDialog or MailGiftDialog;
        if (asksForSomething) return card.Find("Close");

        var lastButton = card.Children.OfType<Button>().LastOrDefault(static button => button.Active);
        return lastButton ?? (Node)card;
    }

    protected IEnumerator<Wait> ExpectDialog(string what, DialogType dialogType) =>
        Expect(what, () => DialogController.Instance?.IsDialogShowing(dialogType) == true);

    /// <summary>Waits until a condition is met after the end of a level. Closes dialogs that open before that, such as the coin jar.</summary>
    protected IEnumerator<Wait> ExpectAfterDialogs(string what, Func<bool> condition)
    {
        while (!condition())
        {
            yield return Wait.For(Expect(what, () => condition() || ShownDialog is not null));
            if (CurrentDialog is not null && FindNodeToTap() is { } nextNode) yield return Wait.For(Tap(nextNode));
        }
    }

    protected static IEnumerable<Button> GetTappableButtons(Node root) =>
        GetActiveNodes<Button>(root).Where(static button => button is { ActiveInHierarchy: true, Interactable: true });

    protected static IEnumerable<T> GetActiveNodes<T>(Node root) where T : Node
    {
        foreach (var child in root.Children)
        {
            if (!child.Active) continue;
            if (child is T found) yield return found;
            foreach (var deeper in GetActiveNodes<T>(child)) yield return deeper;
        }
    }
}
