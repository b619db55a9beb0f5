using Tern.Engine.Ui;

namespace Quill.UI;

/// <summary>Makes a text box as high as its text; the width stays.</summary>
public class AutoTextHeight : UiBehaviour<UiText>
{
    public AutoTextHeight(UiText textComponent)
        : base(textComponent) => textComponent.AlignY = UiAnchor.Start;

    protected override void OnUpdate() => Node.Height = Node.TextSize.Y;
}
