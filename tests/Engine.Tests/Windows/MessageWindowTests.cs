namespace Tern.Engine.Tests;

public sealed class MessageWindowTests
{
    [Theory]
    [InlineData("Il manque des fichiers. Réinstalle le jeu, à l’abri.", "Il manque des fichiers. Reinstalle le jeu, a l'abri.")]
    [InlineData("Jette un œil… „Schließen“ — ¿sí?", "Jette un oeil... \"Schliessen\" - si?")]
    public void The_plainest_box_gets_letters_that_it_knows(string text, string plain) => Assert.Equal(plain, MessageWindow.Plain(text));
}
