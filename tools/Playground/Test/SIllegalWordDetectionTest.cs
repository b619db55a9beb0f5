namespace tern.Game.Test;

public sealed class SIllegalWordDetectionTest : SceneComponent
{
    private const string Masked = "You bastard, give it back!";
    private const string Refused = "Merde, the coins are all gone";
    private static readonly ILog logger = LogManager.GetLogger(typeof(SIllegalWordDetectionTest));

    protected override void OnStart()
    {
        SIllegalWordDetection.Init();
        logger.Debug("Text: " + Masked);
        logger.Debug("Text2: " + SIllegalWordDetection.Filter(Masked, "*"));
        logger.Debug("Text: " + Refused);
        logger.DebugFormat("Verity: {0}", SIllegalWordDetection.Verify(Refused));
    }
}
