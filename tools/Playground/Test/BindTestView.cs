/*
 * Binds a label and two buttons to a new BindTestViewModel when the scene starts. The binding set
 * hangs on the stage's frame, so it ends with the scene.
 */
using Quill.UI;
using Tern.Playground;

namespace tern.Game.Test;

/// <summary>A label that follows the count by number. The count by name leaves it alone.</summary>
internal sealed class BindTestView(Stage stage) : SceneComponent
{
    public BindTestViewModel VM { get; private set; } = null!;

    protected override void OnStart()
    {
        var textCount = stage.AddText();
        // Made without a command: what a click does comes only from the bindings below.
        var btnTest1 = stage.AddButton(static () => "Count by name");
        var btnTest2 = stage.AddButton(static () => "Count by number");
        var bindings = stage.Frame.CreateBindingSet(VM = new BindTestViewModel());
        // Reads the item under the key made from its number. The model reports Items as changed
        // with every change of the collection, which lets the label follow.
        bindings.Bind(textCount).For(static text => text.Text).To(static model => model.Items[SItemDictionary.Id2Uid(EItemId.GameCardChange)]).OneWay();
        bindings.Bind(btnTest1).For(static button => button.onClick).To(static model => model.ClickTest1);
        bindings.Bind(btnTest2).For(static button => button.onClick).To(static model => model.ClickTest2);
        bindings.Build();
    }
}
