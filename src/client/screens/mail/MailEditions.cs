namespace Client;

// What other editions add to the windows for letters: decorations alone.
public class UINewMail_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIMailEnclosure_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIMessage_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
