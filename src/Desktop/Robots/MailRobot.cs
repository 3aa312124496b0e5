namespace Quillet.Desktop.Robots;

/// <summary>
/// At a common service: is asked for an e-mail address, types one and leaves, is asked once more, confirms it and takes it back. It rests
/// after each step, so that somebody can look where the address lies.
/// </summary>
internal sealed class MailRobot : SocialRobot
{
    private const string Address = "willa.winter@example.org";
    private const float Rest = 6;

    private static EmailGatherManager Mail => AppFacade.Instance.GetEmailGatherManager;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel());
        if (ServiceConnection.IsLocal) Fail("nobody is asked for an address without a --service URL");
        // Lessons come first.
        for (var level = 12; level < 15; level++) yield return Wait.For(OpenLevel(level));
        yield return Wait.For(BeAsked(15));
        yield return Wait.For(Type());
        yield return Wait.For(Step("typed"));
        yield return Wait.For(TapByName("Close"));
        // Once is enough; and the next one is the rating's.
        foreach (var level in new[] { 15, 25 })
        {
            TestLevel.Open($"{level}");
            yield return Wait.Seconds(8);
            if (CurrentDialog is MailGiftDialog) Fail($"level {level} asked for the address");
            CurrentDialog?.Close();
        }
        yield return Wait.For(BeAsked(26));
        yield return Wait.For(Type());
        yield return Wait.For(TapByName("Confirm"));
        yield return Wait.For(Expect("the coins", static () => CurrentDialog is GiftDialog));
        yield return Wait.For(Step("confirmed"));
        var removed = false;
        Mail.RemoveUserEmail(good => removed = good);
        yield return Wait.For(Expect("its end", () => removed));
        yield return Wait.For(Step("removed"));
    }

    private IEnumerator<Wait> BeAsked(int level)
    {
        TestLevel.Open($"{level}");
        yield return Wait.Seconds(8);
        yield return Wait.For(TakeScreenshot($"level-{level}"));
        yield return Wait.For(Expect($"the question at level {level}", static () => CurrentDialog is MailGiftDialog { isAnimPlaying: false }, 5));
    }

    private static IEnumerator<Wait> Type()
    {
        foreach (var field in GetActiveNodes<TextField>(CurrentDialog!.Node)) field.Text = Address;
        yield return Wait.Seconds(0.5f);
    }

    private IEnumerator<Wait> Step(string what)
    {
        yield return Wait.For(TakeScreenshot(what));
        Print(what);
        yield return Wait.RealSeconds(Rest);
    }
}
