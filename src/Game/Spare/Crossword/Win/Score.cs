namespace Quillet.Game;

/// <summary>Displays the player's total score in the label to which this component is attached.</summary>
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
