namespace Quillet.Game;

/// <summary>The dialog with the game's help. It opens the page that is named in its <see cref="DialogData"/>, or else the start page.</summary>
public sealed class WebDialog : Dialog
{
    private readonly Card card = new("Help", Theme.Blue);
    private readonly Button backButton;
    private readonly Button contactButton;

    public WebDialog()
    {
        backButton = new Button
        {
            Name = "Back", Picture = Theme.Blue.Round, Icon = "ui/back", IconSize = 40, Size = (84, 84),
            Anchor = Anchor.TopLeft, Position = (16, -24), IgnoresLayout = true, Active = false, Click = GoBack,
        };
        contactButton = new Button(Theme.Green, "Write to us") { Name = "Contact", Active = false, Click = ContactUs };
    }

    public SampleWebView WebView { get; } = new();

    protected override Node CreateView()
    {
        card.Close = ClickClose;
        card.Add(new Panel { Picture = "ui/panel-cream", Size = (Card.InnerWidth + 50, 730), Children = [WebView] });
        card.Add(contactButton);
        card.Add(backButton);
        WebView.closeAction = _ => Close();
        WebView.showContact = ShowContact;
        WebView.hiddenContact = PrepareForPage;
        WebView.titleChanged = title => card.Title = title;
        return card;
    }

    public override void RefreshData() => WebView.LoadUrl(dialogData.Text ?? HelpPages.Start);

    /// <summary>Goes back to the previous page, or closes the dialog on the first one.</summary>
    public override bool OnBackPressed()
    {
        if (isShowing && !isAnimPlaying) GoBack();
        return true;
    }

    private void GoBack()
    {
        if (WebView.CanGoBack()) WebView.UserClickGoBack();
        else Close();
    }

    public void ContactUs() => XUtils.SendEmail();

    /// <summary>Shows the button for writing an e-mail, if the game has an address for it.</summary>
    private void ShowContact() => contactButton.Active = Const.APP_EMAIL != "";

    /// <summary>Called before each help page is shown. Hides the e-mail button, and shows the back button unless this is the first page.</summary>
    private void PrepareForPage()
    {
        contactButton.Active = false;
        backButton.Active = WebView.CanGoBack();
    }
}
