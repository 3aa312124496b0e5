namespace Quillet.Game;

/// <summary>A button that shows and hides a row of other buttons.</summary>
public sealed class ButtonSetting : Component
{
    /// <summary>The visible button. The one for iOS is always hidden.</summary>
    public required Node settingAndroid { get; init; }

    public Node? settingIOS { get; init; }
    public Node[] androidObjs { get; init; } = [];
    public Node[] iosObjs { get; init; } = [];

    /// <summary>The button's animator. Its flag "IsPlay" is set while the row is visible.</summary>
    public Animator? animator { get; private set; }

    public void OnClick()
    {
        if (animator is null) return;
        var isVisible = !animator["IsPlay"];
        SetObjectsActive(androidObjs, isVisible);
        animator["IsPlay"] = isVisible;
    }

    public static void SetObjectsActive(Node[] objects, bool active)
    {
        foreach (var node in objects) node.Active = active;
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
    public string gotoScene { get; init; } = SceneNames.Login;

    /// <summary>Whether to fade to black first, if there is a <see cref="ScreenFader"/>.</summary>
    public bool useScreenFader { get; init; }

    public override void OnButtonClick()
    {
        base.OnButtonClick();
        if (useScreenFader && ScreenFader.Instance is { } fader) fader.GotoScene(gotoScene);
        else AppFacade.Instance.GetSceneLoadManager.LoadScene(gotoScene);
    }
}

/// <summary>Marks the button that asks for a rating.</summary>
public sealed class ButtonRate : MyButton;

/// <summary>Marks the row of buttons for the settings.</summary>
public sealed class SettingButtons : Component;
