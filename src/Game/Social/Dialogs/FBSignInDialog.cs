using Quillet.Service;

namespace Quillet.Game;

/// <summary>Signing in: the player chooses a name and a face, by which friends and rivals know them.</summary>
public sealed class FBSignInDialog : Dialog
{
    private const int Columns = 6;
    private const float Face = 62;

    private readonly NameField input = new() { Size = (Card.InnerWidth, 76) };
    private readonly List<Photo> faces = [];
    private readonly Button login = new(Theme.Green, "Sign in") { Name = "SignIn" };
    private int chosen;

    protected override Node CreateView()
    {
        var look = Data.FireBaseData.Appearance;
        input.Changed = name => login.Interactable = PlayerAppearance.CleanName(name) != "";
        input.Text = PlayerAppearance.CleanName(look.Name);
        login.Interactable = input.Text != "";
        login.Click = Once(Login);
        input.Submitted = _ =>
        {
            if (login.Interactable) login.Press();
        };
        var grid = new Grid { Columns = Columns, Spacing = (8, 8), FitWidth = true, FitHeight = true };
        for (var i = 0; i < PlayerAppearance.PictureCount; i++) grid.Add(MakeFace(i));
        Choose(PlayerAppearance.FindPictureNumber(look.Picture) ?? 0);
        var about = (Data.FireBaseData.FBUsername, Data.FireBaseData.FBUserID) switch
        {
            ("", _) => "Meet friends on the map, and get gifts from them. This is the game's own service: all it needs is a name and a face.",
            // Signed out elsewhere: the server takes who comes by a name alone for somebody new. Without one there is no other computer.
            (_, "") when !ServiceConnection.IsLocal => "Another computer has signed this one out. To find your friends again, "
                + "choose \"I play on another computer\". By name, you sign in without them.",
            // Who signs in after somebody else finds that one's game, and not one of their own.
            var (known, _) => $"{known}'s game goes on. Friends see the name and the face that you choose.",
        };
        return new Card("Sign in", Theme.Blue)
        {
            Close = ClickClose, Spacing = 22,
            Children = [
                new Paragraph(about) { TextSize = Theme.Small }, input, grid,
                new Node { Size = (Card.InnerWidth, 98), Children = [login, new LoginRewardBadge { Anchor = Anchor.Right, Position = (-64, 44) }] },
                new Button
                {
                    Name = "Elsewhere", Size = (Card.InnerWidth, 48), Click = Join,
                    Children = [new Label { Text = "I play on another computer", TextSize = Theme.Small + 2, Color = Theme.Blue.Dark }],
                },
            ],
        };
    }

    protected override void ReActive() => Data.FireBaseData.FacebookPanelShowTimes++;

    private Button MakeFace(int number)
    {
        var photo = new Photo(Face) { url = PlayerAppearance.GetPictureName(number) };
        faces.Add(photo);
        return new() { Name = $"Face{number}", Size = (Face + 8, Face + 8), Click = () => Choose(number), Children = [photo] };
    }

    private void Choose(int number)
    {
        faces[chosen].Picture = "ui/disc-white";
        faces[chosen = number].Picture = "ui/disc-gold";
        for (var i = 0; i < faces.Count; i++) faces[i].Scale = i == chosen ? (1.12f, 1.12f) : Vec2.One;
    }

    private static void Join() => DialogController.instance?.Open(new JoinDialog(), DialogShow.REPLACE_CURRENT);

    private void Login()
    {
        PlayButton();
        Close();
        AppFacade.Instance.GetFaceBookManager.OnLoginClick(new(PlayerAppearance.CleanName(input.Text), PlayerAppearance.GetPictureName(chosen)));
    }
}
