namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests the dialog in which the player can enter an e-mail address. The robot needs a service whose address is given by <c>--service</c>. It pauses
/// after each step, so that a test can check what the service has stored.
/// </summary>
internal sealed class MailRobot : SocialRobot
{
    private const string Address = "willa.winter@example.org";

    /// <summary>How long the robot pauses after each step, in seconds of real time.</summary>
    private const float PauseDuration = 6;

    private static EmailGatherManager Mail => AppFacade.Instance.GetEmailGatherManager;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        if (ServiceConnection.IsLocal) Fail("nobody is asked for an address without a --service URL");
        // Open the levels 12 to 14 first, so that their tutorials have been shown. Otherwise, they would delay the dialog that asks for an address.
        for (var level = 12; level < 15; level++) yield return Wait.For(OpenLevelAndClosePopups(level));
        yield return Wait.For(OpenLevelWithQuestion(15));
        yield return Wait.For(TypeAddress());
        yield return Wait.For(EndStep("typed"));
        yield return Wait.For(TapByName("Close"));
        // The dialog must not open again on the same level, nor on level 25, where the game asks for a rating instead.
        foreach (var level in new[] { 15, 25 })
        {
            TestLevel.Open($"{level}");
            yield return Wait.Seconds(8);
            if (CurrentDialog is MailGiftDialog) Fail($"level {level} asked for the address");
            CurrentDialog?.Close();
        }
        yield return Wait.For(OpenLevelWithQuestion(26));
        yield return Wait.For(TypeAddress());
        yield return Wait.For(TapByName("Confirm"));
        yield return Wait.For(Expect("the coins", static () => CurrentDialog is GiftDialog));
        yield return Wait.For(EndStep("confirmed"));
        var removed = false;
        Mail.RemoveUserEmail(isSuccess => removed = isSuccess);
        yield return Wait.For(Expect("the removal of the address", () => removed));
        yield return Wait.For(EndStep("removed"));
    }

    private IEnumerator<Wait> OpenLevelWithQuestion(int level)
    {
        TestLevel.Open($"{level}");
        yield return Wait.For(TakeScreenshot($"level-{level}", delay: 8));
        yield return Wait.For(Expect($"the question at level {level}", static () => ShownDialog is MailGiftDialog, 5));
    }

    private static IEnumerator<Wait> TypeAddress()
    {
        foreach (var field in GetActiveNodes<TextField>(CurrentDialog!.Node)) field.Text = Address;
        yield return Wait.Seconds(0.5f);
    }

    private IEnumerator<Wait> EndStep(string step)
    {
        yield return Wait.For(TakeScreenshot(step));
        Print(step);
        yield return Wait.RealSeconds(PauseDuration);
    }
}
