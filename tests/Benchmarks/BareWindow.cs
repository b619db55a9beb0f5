/*
 * Opens a window of 475 by 950 and draws a single white square on teal in each frame, then hands
 * the window's height to the trial, which ends the run by answering true.
 */
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Tern.Engine;

namespace Tern.Benchmarks;

/// <summary>The least that a window can do: one sprite on a colour.</summary>
internal sealed class BareWindow : Game
{
    private readonly TrialRun trial;
    private SpriteBatch batch = null!;
    private Texture2D white = null!;

    public BareWindow(TrialRun trial)
    {
        this.trial = trial;
        _ = new GraphicsDeviceManager(this) { GraphicsProfile = GraphicsProfile.HiDef, PreferredBackBufferWidth = 475, PreferredBackBufferHeight = 950 };
        // With a fixed step the framework would aim for a set rate, and the count of frames would
        // tell of that target instead of the drawing.
        IsFixedTimeStep = false;
    }

    protected override void LoadContent()
    {
        batch = new SpriteBatch(GraphicsDevice);
        white = new Texture2D(GraphicsDevice, 1, 1);
        white.SetData([Color.White]);
    }

    protected override void Draw(GameTime gameTime)
    {
        GraphicsDevice.Clear(Color.Teal);
        batch.Begin();
        batch.Draw(white, new Rectangle(100, 100, 200, 200), Color.White);
        batch.End();
        if (trial.CountFrame(Window.ClientBounds.Height)) Exit();
    }
}
