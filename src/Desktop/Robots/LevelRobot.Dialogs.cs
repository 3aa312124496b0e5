namespace Quillet.Desktop.Robots;

// Finds and taps what dialogs and lessons ask for.
internal abstract partial class LevelRobot
{
    /// <summary>Whether a dialog, a side panel or a guide covers the map.</summary>
    protected static bool HasPopup => CurrentDialog is not null || OpenSidebar is not null || MapGuide is not null;

    private static MapSidebar? OpenSidebar => Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 } sidebar ? sidebar : null;

    /// <summary>Closes what opens by itself, until nothing more has opened for some seconds or the condition is met.</summary>
    protected IEnumerator<Wait> ClosePopups(Func<bool>? isDone = null)
    {
        for (var quietSeconds = 0; quietSeconds < 4; quietSeconds++)
        {
            yield return Wait.Seconds(1);
            if (isDone?.Invoke() == true) yield break;
            if (!HasPopup) continue;
            quietSeconds = -1;
            if ((FindAnyDialogButton() ?? MapGuide ?? OpenSidebar?.Node.FindDeep("Close")) is { } node) yield return Wait.For(Tap(node));
        }

        // Dialogs without a button to close them, such as the wheel, have another one to tap.
        static Node? FindAnyDialogButton() => CurrentDialog is { isAnimPlaying: false } dialog
            ? GetTappableButtons(dialog.Node).MaxBy(static button => button.Name is "Close" or "Continue")
            : null;
    }

    protected static Node? FindPrivacyButton() =>
        CurrentDialog is PrivacyPolicyDialog { isAnimPlaying: false } page ? page.Node.FindDeep("Continue") : null;

    /// <summary>Returns the button that closes the current dialog, such as an offer, or null.</summary>
    private static Node? FindDialogButton() => CurrentDialog is { } dialog
        ? dialog.Node.FindDeep("Close") ?? dialog.Node.FindDeep("Continue") ?? dialog.Node.FindDeep("Collect")
        : null;

    /// <summary>Returns the node that the current dialog or lesson asks the player to tap, or null.</summary>
    protected static Node? FindNodeToTap()
    {
        if (CurrentDialog is { } dialog)
        {
            var card = dialog.Node.FindDeep<Card>()!;
            // Closes dialogs that sell something or ask for a rating or an address. Dialogs without buttons close with a tap on them.
            return dialog is ShopBaseDialog or RateDialog or MailGiftDialog
                ? card.Find("Close")
                : card.Children.OfType<Button>().LastOrDefault(static button => button.Active) ?? (Node)card;
        }
        var game = Master!.gamePtr;
        if (game._skillManager.specificHint.isActive) return game.GetUnShowedCells()[0].Node;
        return Guide.Node.FindDeep("GotIt") ?? Guide.Node.FindDeep("GuideButton");
    }

    protected IEnumerator<Wait> ExpectDialog(string what, DialogType dialogType) =>
        Expect(what, () => DialogController.Instance?.IsDialogShowing(dialogType) == true);

    /// <summary>Waits for a condition after the end of a level, and closes dialogs that open before, such as the coin jar.</summary>
    protected IEnumerator<Wait> ExpectAfterDialogs(string what, Func<bool> condition)
    {
        while (!condition())
        {
            yield return Wait.For(Expect(what, () => condition() || CurrentDialog is { isAnimPlaying: false }));
            if (CurrentDialog is not null && FindNodeToTap() is { } nextNode) yield return Wait.For(Tap(nextNode));
        }
    }

    /// <summary>Buys a product directly, without opening the shop.</summary>
    protected IEnumerator<Wait> Buy(string productId)
    {
        PurchaserManager.Buy(Player.BusinessData.ConfigData.IapStore!.GetIapItemById(productId)!);
        var confirmButton = FindConfirmPurchaseButton();
        while (PurchaserManager.IsBuying) yield return Wait.For(Tap(confirmButton));
    }

    protected static Node FindConfirmPurchaseButton() => Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!;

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
