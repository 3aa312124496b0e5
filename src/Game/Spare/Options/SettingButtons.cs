namespace Quillet.Game;

/// <summary>A button that shows and hides a row of other buttons.</summary>
public sealed class ButtonSetting : Component
{
    /// <summary>The animator of the visible button. Its flag "IsPlay" is set while the row is visible.</summary>
    private Animator? animator;

    /// <summary>The visible button.</summary>
    public required Node settingAndroid { get; init; }

    /// <summary>The button for iOS, which is always hidden.</summary>
    public Node? settingIOS { get; init; }

    /// <summary>The buttons of the row.</summary>
    public Node[] androidObjs { get; init; } = [];

    public void OnClick()
    {
        if (animator is null) return;
        var isVisible = !animator.IsFlagSet("IsPlay");
        foreach (var button in androidObjs) button.Active = isVisible;
        animator.SetFlag("IsPlay", isVisible);
    }

    protected override void OnStart()
    {
        settingIOS?.Active = false;
        settingAndroid.Active = true;
        animator = settingAndroid.Get<Animator>();
    }
}

/// <summary>A button that loads another scene.</summary>
public sealed class ButtonPlay : MyButton
{
    public string SceneName { get; init; } = SceneNames.Login;

    /// <summary>Whether to fade to black first, if there is a <see cref="ScreenFader"/>.</summary>
    public bool UsesScreenFader { get; init; }

    public override void OnButtonClick()
    {
        base.OnButtonClick();
        if (UsesScreenFader && ScreenFader.Instance is { } fader) fader.GotoScene(SceneName);
        else AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneName);
    }
}

/// <summary>Marks the button that asks for a rating.</summary>
public sealed class ButtonRate : MyButton;

/// <summary>Marks the row of buttons for the settings.</summary>
public sealed class SettingButtons : Component;
