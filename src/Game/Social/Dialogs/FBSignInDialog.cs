/*
 * Builds a form with a name field and a grid of faces, filled in from the player's stored
 * appearance. The name field decides whether the sign-in button can be pressed, while a tap on a
 * face moves the highlight and changes the chosen number. Signing in closes the dialog and hands
 * the cleaned name and the chosen picture's name to the Facebook manager. Players from another
 * computer are sent to a different dialog instead.
 */
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Lets the player sign in with a name and a picture, which friends and other players see.</summary>
public sealed class FBSignInDialog : Dialog
{
    private const int Columns = 6;
    private const float FaceSize = 62;

    private readonly NameField nameField = new() { Size = (Card.InnerWidth, 76) };
    private readonly List<Photo> faces = [];
    private readonly Button signInButton = new(Theme.Green, "Sign in") { Name = "SignIn" };
    /// <summary>
    /// An index into the list of faces, so it is only usable once the grid has been built.
    /// </summary>
    private int chosenFace;

    protected override Node CreateView()
    {
        var appearance = Data.FireBaseData.Appearance;
        signInButton.Click = Once(SignIn);
        ConnectNameField(appearance.Name);
        var faceGrid = CreateFaceGrid();
        // Must follow the creation of the grid, because it indexes the faces. Without a known
        // stored picture, face 0 is chosen.
        Choose(PlayerAppearance.FindPictureNumber(appearance.Picture) ?? 0);
        return new Card("Sign in", Theme.Blue)
        {
            Close = ClickClose, Spacing = 22,
            Children = [
                new Paragraph(GetDescription()) { TextSize = Theme.Small },
                nameField,
                faceGrid,
                new Node { Size = (Card.InnerWidth, 98), Children = [signInButton, new LoginRewardBadge { Anchor = Anchor.Right, Position = (-64, 44) }] },
                new Button
                {
                    Name = "Elsewhere", Size = (Card.InnerWidth, 48), Click = OpenJoinDialog,
                    Children = [new Label { Text = "I play on another computer", TextSize = Theme.Small + 2, Color = Theme.Blue.Dark }],
                },
            ],
        };
    }

    protected override void OnShown() => Data.FireBaseData.FacebookPanelShowTimes++;

    /// <summary>Fills the name field. The player can only sign in while it contains a name.</summary>
    private void ConnectNameField(string? currentName)
    {
        nameField.Changed = name => signInButton.Interactable = PlayerAppearance.CleanName(name) != "";
        nameField.Text = PlayerAppearance.CleanName(currentName);
        // Sets the starting state directly, so that it doesn't depend on whether assigning the
        // text raises Changed.
        signInButton.Interactable = nameField.Text != "";
        nameField.Submitted = _ =>
        {
            if (signInButton.Interactable) signInButton.Press();
        };
    }

    private static string GetDescription()
    {
        var playerName = Data.FireBaseData.FBUsername;
        if (playerName == "") return "Meet friends on the map, and get gifts from them. This is the game's own service: all it needs is a name and a face.";
        // The service has signed this computer out. Signing in by name would now create a new player.
        var wasSignedOutElsewhere = Data.FireBaseData.FBUserID == "" && !ServiceConnection.IsLocal;
        // With a stored name but no user id, this text appears only if the service isn't local. A
        // local service falls through to the text below.
        if (wasSignedOutElsewhere)
        {
            return "Another computer has signed this one out. To find your friends again, "
                + "choose \"I play on another computer\". By name, you sign in without them.";
        }
        // The game stored on this computer continues, even if somebody else signs in with a new name.
        return $"{playerName}'s game goes on. Friends see the name and the face that you choose.";
    }

    private Grid CreateFaceGrid()
    {
        var grid = new Grid { Columns = Columns, Spacing = (8, 8), FitWidth = true, FitHeight = true };
        for (var i = 0; i < PlayerAppearance.PictureCount; i++) grid.Add(CreateFace(i));
        return grid;
    }

    /// <summary>
    /// Faces must be created in ascending order from 0, since the number is also the position in
    /// the list. As a parameter, it gives each click handler its own value.
    /// </summary>
    private Button CreateFace(int number)
    {
        var photo = new Photo(FaceSize) { PictureName = PlayerAppearance.GetPictureName(number) };
        faces.Add(photo);
        return new() { Name = $"Face{number}", Size = (FaceSize + 8, FaceSize + 8), Click = () => Choose(number), Children = [photo] };
    }

    private void Choose(int number)
    {
        // The old face is cleared before the new one turns gold. In the reverse order, choosing
        // the same face again, as when the dialog opens with face 0, would leave it white.
        faces[chosenFace].Picture = "ui/disc-white";
        chosenFace = number;
        faces[chosenFace].Picture = "ui/disc-gold";
        for (var i = 0; i < faces.Count; i++) faces[i].Scale = i == chosenFace ? (1.12f, 1.12f) : Vec2.One;
    }

    private static void OpenJoinDialog() => DialogController.Instance?.Open(new JoinDialog(), DialogShow.REPLACE_CURRENT);

    private void SignIn()
    {
        PlayButton();
        Close();
        // The field holds the text as typed, so the name is cleaned again here. Both values are
        // read after Close and must survive it.
        AppFacade.Instance.GetFaceBookManager.OnLoginClick(new(PlayerAppearance.CleanName(nameField.Text), PlayerAppearance.GetPictureName(chosenFace)));
    }
}
