/*
 * Shows a closing dialog whose title and text come from the page parameter, and overrides
 * CloseButton so that it loads the map scene.
 */
namespace Quillet.Game.SideGames;

/// <summary>Tells the player that they have won all levels, or that the game has closed.</summary>
public sealed class UITileGameAllLevelFinish : PageBase
{
    private readonly Paragraph description = new("");
    private Card card = null!;

    public override void CloseButton() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);

    protected override Node CreateView()
    {
        var plane = new Node { Size = (220, 190), Children = [new Plane { Heading = -42, Scale = (0.85f, 0.85f) }] };
        var toMap = new Button(Theme.Green, "To the map") { Name = "Level", Width = 400, Click = ClickClose };
        card = new Card(" ", Theme.Gold) { Children = [plane, description, toMap] };
        return card;
    }

    protected override void OnBeginOpen(bool isReturning)
    {
        // With any other parameter, the texts stay as they were: at first a blank title and an
        // empty description.
        if (pageParam is not UITileGameAllLevelFinishParams texts) return;
        card.Title = texts.Title;
        description.Text = texts.Description.ReplaceLineEndings("\n");
    }
}
