namespace Quillet.Game;

/// <summary>Lets its text show the player's points of all levels.</summary>
public sealed class Score : Component
{
    public Label? txt { get; private set; }

    private static ScoreData Points => Data.ScoreData;

    public void OnValueChanged()
    {
        Show();
        Points.UploadTotal();
    }

    protected override void OnStart()
    {
        txt = Node as Label;
        Show();
    }

    private void Show() => txt?.SetNumber(Points.All_PlayerScore, "N0");
}
