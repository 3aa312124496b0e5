namespace Quillet.Game;

/// <summary>Displays the player's total score in the label to which this component is attached.</summary>
public sealed class Score : Component
{
    private Label? label;

    private static ScoreData ScoreData => Data.ScoreData;

    /// <summary>Must be called when the score has changed. Updates the label and uploads the score.</summary>
    public void OnValueChanged()
    {
        UpdateLabel();
        ScoreData.UploadTotal();
    }

    protected override void OnStart()
    {
        label = Node as Label;
        UpdateLabel();
    }

    private void UpdateLabel() => label?.SetNumber(ScoreData.All_PlayerScore, "N0");
}
