namespace Quillet.Game;

/// <summary>Explains the bees, which reveal the first letters of words and leave coins on the others.</summary>
public sealed class BeeGuideDialog : Dialog
{
    /// <summary>The key of an <see cref="Action"/> in the dialog's parameters, which is called when the dialog has closed.</summary>
    public const string OnCloseActionParamKey = "OnBeeGuideCloseActionParamKey";

    protected override Node CreateView() => new Card("Busy bees", Theme.Gold)
    {
        Children = [
            new Panel { Picture = "ui/icon-bee", Size = (170, 170) },
            new Paragraph("Each bee shows the first letter of a word and leaves coins on the others."),
            new Button(Theme.Green, "Got it") { Click = Once(OnClickGotIt) },
        ],
    };

    public void OnClickGotIt() => Close();

    protected override void OnClosed()
    {
        Data.GuideData.Bee.Value = true;
        (dialogParams?.getExtraObject(OnCloseActionParamKey, null) as Action)?.Invoke();
    }
}
