package client.shell;

import android.app.Activity;
import android.app.AlertDialog;
import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;
import android.content.IntentFilter;
import android.net.Uri;
import android.os.BadParcelableException;
import android.os.Build;
import android.os.Bundle;
import android.os.Parcel;
import android.webkit.PermissionRequest;
import android.webkit.RenderProcessGoneDetail;
import android.webkit.ValueCallback;
import android.webkit.WebChromeClient;
import android.webkit.WebResourceError;
import android.webkit.WebResourceRequest;
import android.webkit.WebResourceResponse;
import android.webkit.WebSettings;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import java.util.Arrays;
import java.util.HashMap;
import java.util.Map;
import org.json.JSONObject;

/** A window on the client's address, with what only an app can do. */
public class MainActivity extends Activity {
  private static final String SCAN = "com.android.server.scannerservice.broadcast";
  private static final String PUSH = "pushmessage";

  /** A phone ends an app that wants to keep much more. */
  private static final int MOST_KEPT = 300_000;

  private Uri home;
  private WebView page;
  private Permissions permissions;
  private Picker picker;
  private Bridge bridge;
  /** The page's history as it was when the app was left last. */
  private Bundle kept;
  private String address;

  private final BroadcastReceiver broadcasts = new BroadcastReceiver() {
    /** The page hears it as an event of the same name. */
    @Override
    public void onReceive(Context context, Intent broadcast) {
      boolean isScan = SCAN.equals(broadcast.getAction());
      Map<String, String> texts = new HashMap<>();
      try {
        for (String name : isScan ? new String[] {"scannerdata"} : new String[] {"title", "content"}) {
          String text = broadcast.getStringExtra(name);
          texts.put(name, text == null ? "" : text);
        }
      } catch (BadParcelableException unreadable) {
        return; // any app can send one
      }
      bridge.tell(isScan ? SCAN : PUSH, new JSONObject(texts));
    }
  };

  @Override
  protected void onCreate(Bundle saved) {
    super.onCreate(saved);
    getWindow().setStatusBarColor(0xff0070f4);
    home = Uri.parse(getString(R.string.address));
    permissions = new Permissions(this);
    picker = new Picker(this, saved);
    bridge = new Bridge(this, home, permissions, picker);
    address = saved == null ? home.toString() : saved.getString("address");
    openPage(saved == null ? null : saved.getBundle("page"));
  }

  /** Where the user was, if the phone has ended the app or its page meanwhile. */
  private void openPage(Bundle history) {
    page = new WebView(this);
    WebSettings settings = page.getSettings();
    settings.setJavaScriptEnabled(true);
    settings.setDomStorageEnabled(true);
    settings.setMediaPlaybackRequiresUserGesture(false); // a scan sounds without a tap
    settings.setMixedContentMode(WebSettings.MIXED_CONTENT_ALWAYS_ALLOW); // for the print service
    page.setWebViewClient(new Pages());
    page.setWebChromeClient(new Wishes());
    setContentView(page);
    if (history == null || page.restoreState(history) == null) page.loadUrl(address);
  }

  @Override
  protected void onSaveInstanceState(Bundle saved) {
    super.onSaveInstanceState(saved);
    picker.save(saved);
    saved.putString("address", address);
    saved.putBundle("page", kept);
  }

  private Bundle historyOf(WebView view) {
    Bundle history = new Bundle();
    view.saveState(history);
    Parcel written = Parcel.obtain();
    history.writeToParcel(written, 0);
    boolean isSmall = written.dataSize() < MOST_KEPT;
    written.recycle();
    return isSmall ? history : null;
  }

  @Override
  protected void onResume() {
    super.onResume();
    IntentFilter heard = new IntentFilter(SCAN);
    heard.addAction(PUSH);
    kept = null;
    if (Build.VERSION.SDK_INT < 33) registerReceiver(broadcasts, heard);
    else registerReceiver(broadcasts, heard, RECEIVER_EXPORTED);
  }

  @Override
  protected void onPause() {
    unregisterReceiver(broadcasts); // what is scanned now is meant for another app
    kept = historyOf(page);
    super.onPause();
  }

  @Override
  protected void onDestroy() {
    bridge.close();
    page.destroy();
    super.onDestroy();
  }

  /** By steps: goBack() may pass over pages that a scan has opened without a tap. */
  @Override
  public void onBackPressed() {
    if (page.canGoBackOrForward(-1)) page.goBackOrForward(-1);
    else moveTaskToBack(true);
  }

  /** Scheme, host and port are the client's. */
  private boolean isOwn(Uri address) {
    return home.getScheme().equals(address.getScheme())
      && home.getEncodedAuthority().equals(address.getEncodedAuthority());
  }

  private class Pages extends WebViewClient {
    @Override
    public boolean shouldOverrideUrlLoading(WebView view, WebResourceRequest request) {
      if (!request.isForMainFrame() || isOwn(request.getUrl())) return false;
      bridge.openOutside(request.getUrl());
      return true;
    }

    @Override
    public void doUpdateVisitedHistory(WebView view, String visited, boolean isReload) {
      if (isOwn(Uri.parse(visited))) address = visited;
    }

    /** The phone needed its memory, or it has crashed: without this the whole app would end. */
    @Override
    public boolean onRenderProcessGone(WebView view, RenderProcessGoneDetail detail) {
      bridge.close();
      picker.forgetPage();
      view.destroy();
      openPage(kept);
      return true;
    }

    @Override
    public void onPageCommitVisible(WebView view, String shown) {
      if (isOwn(Uri.parse(shown))) bridge.connect(view);
    }

    @Override
    public void onReceivedError(WebView view, WebResourceRequest request, WebResourceError error) {
      if (request.isForMainFrame()) offerRetry("网络不可用，请检查网络");
    }

    @Override
    public void onReceivedHttpError(WebView view, WebResourceRequest request, WebResourceResponse answer) {
      if (request.isForMainFrame()) offerRetry("服务器暂时不可用，请稍后重试");
    }
  }

  private void offerRetry(String reason) {
    new AlertDialog.Builder(this)
      .setMessage(reason)
      .setCancelable(false)
      .setPositiveButton("重试", (dialog, button) -> page.reload())
      .show();
  }

  private class Wishes extends WebChromeClient {
    @Override
    public void onPermissionRequest(PermissionRequest wish) {
      String[] camera = {PermissionRequest.RESOURCE_VIDEO_CAPTURE};
      if (!isOwn(wish.getOrigin()) || !Arrays.equals(wish.getResources(), camera)) {
        wish.deny();
        return;
      }
      permissions.request(Permissions.SEE, allowed -> {
        if (allowed) wish.grant(camera);
        else wish.deny();
      });
    }

    @Override
    public boolean onShowFileChooser(WebView view, ValueCallback<Uri[]> answer, FileChooserParams wish) {
      permissions.request(Permissions.SEE, mayTake ->
        permissions.request(Permissions.SAVE, mayKeep -> picker.choose(answer, wish, mayTake && mayKeep))
      );
      return true;
    }
  }

  @Override
  protected void onActivityResult(int request, int result, Intent data) {
    if (!picker.chosen(result, data)) bridge.tell("left", null);
  }

  @Override
  public void onRequestPermissionsResult(int request, String[] asked, int[] answers) {
    permissions.decided(answers);
  }
}
