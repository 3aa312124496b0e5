namespace Quillet.Game;

/// <summary>The game's help. It opens on the page that the caller names, or on the first one.</summary>
public sealed class WebDialog : Dialog
{
    private readonly Card card = new("Help", Theme.Blue);
    private readonly Button back, contactBtn;

    public WebDialog()
    {
        back = new Button
        {
            Name = "Back", Picture = Theme.Blue.Round, Icon = "ui/back", IconSize = 40, Size = (84, 84),
            Anchor = Anchor.TopLeft, Position = (16, -24), OutOfLayout = true, Active = false, Click = GoBack,
        };
        contactBtn = new Button(Theme.Green, "Write to us") { Name = "Contact", Active = false, Click = ContactUs };
    }

    public SampleWebView aWebView { get; } = new();

    protected override Node CreateView()
    {
        card.Close = ClickClose;
        card.Add(new Panel { Picture = "ui/panel-cream", Size = (Card.InnerWidth + 50, 730), Children = [aWebView] });
        card.Add(contactBtn);
        card.Add(back);
        aWebView.closeAction = CloseWeb;
        aWebView.showContact = ShowContact;
        aWebView.hiddenContact = HidenContact;
        aWebView.titleChanged = title => card.Title = title;
        return card;
    }

    public override void RefreshData() => aWebView.LoadUrl(dialogData.para ?? HelpPages.Start);

    /// <summary>The key leads through the pages before it leads out.</summary>
    public override bool onBackPressed()
    {
        if (isShowing && !isAnimPlaying) GoBack();
        return true;
    }

    public void GoBack()
    {
        if (aWebView.CanGoBack()) aWebView.UserClickGoBack();
        else Close();
    }

    public void CloseWeb(int code) => Close();

    public void ContactUs() => XUtils.SendEmail();

    /// <summary>Only where there is somebody to write to.</summary>
    public void ShowContact() => contactBtn.Active = Const.APP_EMAIL != "";

    public void HidenContact()
    {
        contactBtn.Active = false;
        back.Active = aWebView.CanGoBack();
    }
}
